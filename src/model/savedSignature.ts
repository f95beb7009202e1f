import { date, Field, type RecordOf, record, text } from '#/model/record';

/** A member's own signature, drawn once and printed on documents. Named by his uid; PNG in Base64. */
export const savedSignature = record({
  png: text,
  ad: new Field(text.read, (name) => name.trim().slice(0, 100)),
  tarih: date,
});
export type SavedSignature = RecordOf<typeof savedSignature>;
