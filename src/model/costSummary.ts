import { decimal, listOf, part, type RecordOf, record, text, whole } from '#/model/record';

/**
 * What the materials of a quote or job cost. Kept in a document of its own, since the team may read the quote
 * but not the cost. Only the server writes it.
 */
export const costSummary = record({
  toplam: whole,
  /** Lines without a known cost. */
  maliyetsiz: whole,
  kalemler: listOf(
    part({
      stokId: text,
      ad: text,
      birimMaliyet: whole,
      /** Only while the cost is unknown: the first price that the card gets has to be worked in. */
      miktar: decimal.leftOutWhenEmpty,
    }),
  ),
});
export type CostSummary = RecordOf<typeof costSummary>;
