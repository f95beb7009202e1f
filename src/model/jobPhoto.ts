import { momentAt } from '#/kit/text/calendar';
import { date, Field, oneOf, type PartValue, part, text } from '#/model/record';

const undated = momentAt(2026, 1, 1);

/** A photo of a job. Lists of them change element by element, so a stored one is never rewritten. */
export const jobPhoto = part({
  id: text,
  /** Where it lies in the file store. */
  yol: text,
  /** "once" was taken before the work. */
  tur: oneOf(['once', 'sonra'], 'sonra'),
  tarih: new Field<Date>((stored, now, document) => date.read(stored, now, document) ?? undated),
});
export type JobPhoto = PartValue<typeof jobPhoto>;
