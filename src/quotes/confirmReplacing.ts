import { confirmAction } from '#/kit/dialogs/confirmAction';

/** Both have changed the same while an editor stood open. `what`: "Teklif". */
export const confirmReplacing = (what: string) =>
  confirmAction({
    title: `${what} bu arada değişti`,
    text: 'Sen düzenlerken başka biri de değiştirdi. Senin yazdıkların onunkinin yerine geçsin mi?',
    yes: 'Benimkini kaydet',
  });
