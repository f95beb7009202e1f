/*
 * Works out the depot's stock at a past moment by going backwards from today's quantity on the
 * cards. The movements must reach from that moment up to the state of the cards; a gap between the
 * two would shift the quantities.
 */
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit, roundToThousandths, sumOf } from '#/kit/text/numbers';
import { compareByNameTurkish, groupedBy } from '#/kit/text/order';
import { type StockCardRecord, stockCostOf } from '#/model/stockCard';
import type { StockMovementRecord } from '#/model/stockMovement';
import { type StockReportResult, stockValueOf } from '#/stock/report/stockReport';

/** What lay in the depot at a moment: what lies there now, without all that has moved since. */
export function buildInventoryReport(
  cards: readonly StockCardRecord[],
  movements: readonly StockMovementRecord[],
  moment: Date,
): StockReportResult {
  // Movements of vehicles don't touch the depot's quantity. One that falls exactly on the moment
  // still belongs to the inventory.
  const since = groupedBy(
    movements.filter((one) => one.konum === 'depo' && one.tarih > moment),
    (one) => one.stokId,
  );
  const lines = cards
    .map((card) => {
      const moved = sumOf(since.get(card.id) ?? [], (one) => one.miktar);
      // If 12 lie there now and 5 came in since, 7 lay there then. Rounding comes before the test
      // for zero, or a remainder such as 0.3 - (0.1 + 0.2) would leave a line for nothing.
      const quantity = roundToThousandths(card.miktar - moved);
      // The name is repeated on the line because the sort below compares the lines themselves.
      return { ad: card.ad, card, quantity, value: stockValueOf(card, quantity) };
    })
    .filter((line) => line.quantity !== 0)
    .sort(compareByNameTurkish);
  const totalValue = sumOf(lines, (line) => line.value);
  return {
    summary: `${formatDateDdMmYyyy(moment)} ana depo envanteri: ${formatLira(totalValue)}`,
    rows: lines.map(({ ad, card, quantity, value }) => ({
      title: ad,
      subtitle: formatQuantityWithUnit(card.birim, quantity),
      value: formatLira(value),
    })),
    sheet: [
      ['Ürün', 'Kod', 'Kategori', 'Miktar', 'Birim', 'Birim maliyet', 'Değer'],
      ...lines.map(({ ad, card, quantity, value }) => [
        ad,
        card.kod,
        card.kategori,
        quantity,
        card.birim,
        stockCostOf(card),
        value,
      ]),
      ['Toplam', '', '', '', '', '', totalValue],
    ],
    note: 'Miktar o günün sonundaki ana depo; değer bugünkü ortalama maliyetle. Resmî envanter değerlemesi mali müşavirin programındadır.',
  };
}
