import { ask } from '#/kit/dialogs/ask';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';

interface Around {
  isNew: boolean;
  pickMode: boolean;
}

/** Undefined when he goes back to what he typed. */
export const askAboutSamePhone = (found: CustomerRecord, { isNew, pickMode }: Around) =>
  ask({
    title: 'Bu numara kayıtlı',
    text: `${customerDisplayName(found)}${found.arsiv ? ' (arşivde)' : ''} bu numarayla kayıtlı. Aynı kişi ikinci kez açılırsa cihazları ve borcu iki karta bölünür.`,
    answers: {
      Vazgeç: undefined,
      [isNew ? 'Yine de yeni aç' : 'Yine de kaydet']: 'save',
      ...(isNew && { [pickMode ? 'Bu müşteriyi seç' : 'Kartını aç']: 'open' }),
    },
    last: !isNew && { variant: 'text' },
  });
