/*
 * Ranks products by the money their consumption took and gives each the letter A, B or C.
 * abcClassify nets the movements per product, sorts them by value and walks down with a running
 * sum; buildAbcReport turns the result into rows and a sheet.
 */
import { byId } from '#/data/streams';
import { formatLira } from '#/kit/text/money';
import { formatPercentTr, roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { groupedBy } from '#/kit/text/order';
import type { StockCardRecord } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';
import type { StockMovementRecord } from '#/model/stockMovement';
import type { StockReportResult } from '#/stock/report/stockReport';

/** Which few products most of the money goes through. */
export function buildAbcReport(
  cards: readonly StockCardRecord[],
  movements: readonly StockMovementRecord[],
): StockReportResult {
  const entries = abcClassify(cards, movements);
  // The sheet has the share as a percentage with one decimal: 0.1234 becomes 123.4, is rounded to
  // 123 and ends as 12.3.
  return {
    rows: entries.map(({ card, letter, value, share }) => ({
      title: `${letter} · ${card.ad}`,
      subtitle: `${formatPercentTr(share * 100)} tüketim payı`,
      value: formatLira(value),
    })),
    sheet: [
      ['Sınıf', 'Ürün', 'Kod', 'Tüketim tutarı', 'Pay %'],
      ...entries.map(({ card, letter, value, share }) => [
        letter,
        card.ad,
        card.kod,
        value,
        roundAwayFromZero(share * 1000) / 10,
      ]),
    ],
    note: "A: tüketimin ilk %80'i (en sık sayılacak, stoğu en çok izlenecek), B: sonraki %15, C: kalan.",
  };
}

function abcClassify(cards: readonly StockCardRecord[], movements: readonly StockMovementRecord[]) {
  const known = byId(cards);
  // A correction brings back what was written too much.
  const consumed = movements.filter(
    ({ tur, stokId }) =>
      (tur === 'sarf' || tur === 'satis') && stokId !== '' && !isServiceCard(known.get(stokId)),
  );
  // Outflows carry negative amounts, so the sum is negated. It also holds products without a card,
  // which get no row, so the shares shown may add up to less than 100%.
  const total = -sumOf(consumed, (one) => one.tutar);
  let before = 0;
  return [...groupedBy(consumed, (one) => one.stokId)]
    .flatMap(([id, all]) => {
      const card = known.get(id);
      // A product whose corrections outweigh its consumption comes to zero or less and is left
      // out.
      const value = -sumOf(all, (one) => one.tutar);
      return card && value > 0 ? [{ card, value }] : [];
    })
    .sort((a, b) => b.value - a.value)
    .map(({ card, value }) => {
      // By what stands before it, so that a single large product is an A too. Whole lira: 0.7 + 0.1 isn't 0.8.
      const letter = before * 100 < total * 80 ? 'A' : before * 100 < total * 95 ? 'B' : 'C';
      // Added after the letter is chosen, and dependent on the descending sort. With 70, 20 and 10
      // the sums before are 0, 70 and 90, which gives A, A and B.
      before += value;
      return { card, value, letter, share: value / total };
    });
}
