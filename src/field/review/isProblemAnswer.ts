import type { ChecklistAnswer } from '#/model/checklist';

/** Something isn't in order, or wasn't looked at although it had to be. */
export const isProblemAnswer = ({ deger, zorunlu }: ChecklistAnswer) =>
  deger === 'hayir' || (zorunlu && deger.trim() === '');
