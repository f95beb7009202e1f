import { date, type RecordOf, record, text, whole } from '#/model/record';

/** What the material of a finished job cost. Only the server writes it. */
export const jobCostEntry = record({
  teklifId: text,
  musteriAd: text,
  ustaAd: text,
  toplam: whole,
  guncelleme: date,
});
export type JobCostEntry = RecordOf<typeof jobCostEntry>;
