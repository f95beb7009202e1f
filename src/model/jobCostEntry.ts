import { costSummary } from '#/model/costSummary';
import { date, type RecordOf, record, text } from '#/model/record';

/** What the material of a finished job cost. Only the server writes it. */
export const jobCostEntry = record({
  isId: text,
  tarih: date,
  teklifId: text,
  musteriAd: text,
  ustaAd: text,
  ...costSummary.shape,
  guncelleme: date,
});
export type JobCostEntry = RecordOf<typeof jobCostEntry>;
