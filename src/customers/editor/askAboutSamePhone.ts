import { ask } from '#/kit/dialogs/ask';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';

interface Around {
  isNew: boolean;
  pickMode: boolean;
}

/** `found` is undefined for a card that only others may see. Undefined when he goes back to what he typed. */
export function askAboutSamePhone(found: CustomerRecord | undefined, { isNew, pickMode }: Around) {
  const where = found
    ? `${customerDisplayName(found)}${found.arsiv ? ' (arşivde)' : ''} bu numarayla kayıtlı.`
    : 'Bu numara sende olmayan bir müşteri kartında kayıtlı. Ofisten o kartta "Satışçısı" olarak seni seçmesini iste.';
  const opensCard = isNew && found !== undefined;
  return ask({
    title: 'Bu numara kayıtlı',
    text: `${where} Aynı kişi ikinci kez açılırsa cihazları ve borcu iki karta bölünür.`,
    answers: {
      Vazgeç: undefined,
      [isNew ? 'Yine de yeni aç' : 'Yine de kaydet']: 'save',
      ...(opensCard && { [pickMode ? 'Bu müşteriyi seç' : 'Kartını aç']: 'open' }),
    },
    last: !opensCard && { variant: 'text' },
  });
}
