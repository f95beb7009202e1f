import { costSummary } from '#/model/costSummary';
import { date, type RecordOf, record, text } from '#/model/record';

/** What the material of a written job, or of the visits of a sale, cost. Only the server writes it. */
export const jobCostEntry = record({
  /** "" for sold work, whose sale it names. */
  isId: text,
  tarih: date,
  teklifId: text,
  musteriAd: text,
  ustaAd: text,
  ...costSummary.shape,
  guncelleme: date,
});
export type JobCostEntry = RecordOf<typeof jobCostEntry>;
