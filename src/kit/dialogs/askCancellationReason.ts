import { askReason, type Reason, type ReasonQuestion } from '#/kit/dialogs/askReason';

/** Before a record is cancelled that counts in the books. It stays there, struck through. */
export const askCancellationReason = (
  question: Pick<ReasonQuestion, 'title' | 'text' | 'option'>,
): Promise<Reason | undefined> =>
  askReason({
    ...question,
    yes: 'İptal et',
    destructive: true,
    label: 'İptal sebebi',
    placeholder: 'Örn. yanlış tutar girildi',
    maxLength: 200,
    note: 'Kayıt silinmez; üstü çizili kalır ve toplamlara girmez. İptal geri alınmaz.',
  });
