import { dateOrNow, type RecordOf, record, text } from '#/model/record';

/** Who did what in the business, in a sentence. Only the server writes it. */
export const activityLogEntry = record({
  tarih: dateOrNow,
  yapanAd: text,
  yapanUid: text,
  tur: text,
  /** Such as "stok.fiyat". */
  olay: text,
  yazi: text,
  musteriAd: text,
  musteriId: text,
});
export type ActivityLogEntry = RecordOf<typeof activityLogEntry>;
