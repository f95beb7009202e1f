import { confirmAction } from '#/kit/dialogs/confirmAction';
import { formatLira } from '#/kit/text/money';

/**
 * While a payment's form stood open a colleague may have entered one to the same receiver. Only who is asked knows
 * whether it is the same.
 */
export const isAnotherPayment = async (meanwhile: { tutar: number } | undefined): Promise<boolean> =>
  !meanwhile ||
  confirmAction({
    title: 'Ayrı bir ödeme mi?',
    text: `Bu arada ${formatLira(meanwhile.tutar)} ödeme yazılmış. Aynı ödemeyse vazgeç; yoksa kasadan iki kez çıkar.`,
    yes: 'Ayrı ödeme, yaz',
    destructive: false,
  });
