import { date, type RecordOf, record, text } from '#/model/record';

/** A document that an administrator deleted for a business, and why. Only the server writes it. */
export const deletionLogEntry = record({
  kol: text,
  baslik: text,
  sebep: text,
  silenAd: text,
  tarih: date,
  kalanBelge: text,
});
export type DeletionLogEntry = RecordOf<typeof deletionLogEntry>;
