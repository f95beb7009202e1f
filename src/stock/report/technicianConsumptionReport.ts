import { formatLira } from '#/kit/text/money';
import { roundToThousandths, sumOf } from '#/kit/text/numbers';
import { groupedBy } from '#/kit/text/order';
import { leastQuantity } from '#/model/materialLine';
import type { StockMovementRecord } from '#/model/stockMovement';
import type { StockReportResult } from '#/stock/report/stockReport';

/** What each technician used of his vehicle; of a vehicle that a team shares, what the team did. */
export function buildTechnicianConsumptionReport(
  movements: readonly StockMovementRecord[],
): StockReportResult {
  // Where less was used than first written, the difference comes back as a movement of its own.
  const used = movements.filter((one) => one.konum === 'arac' && one.tur === 'sarf');
  const technicians = [...groupedBy(used, (one) => one.ustaAd || one.aracAd || 'Usta')]
    .map(([name, all]) => ({
      name,
      kinds: new Set(all.map((one) => one.stokId || one.ad)).size,
      quantity: -sumOf(all, (one) => one.miktar),
      amount: -sumOf(all, (one) => one.tutar),
    }))
    .filter((one) => one.quantity > leastQuantity)
    .sort((a, b) => b.amount - a.amount);
  return {
    rows: technicians.map(({ name, kinds, amount }) => ({
      title: name,
      subtitle: `${kinds} çeşit malzeme`,
      value: formatLira(amount),
    })),
    sheet: [
      ['Usta', 'Çeşit', 'Miktar', 'Tutar'],
      ...technicians.map((one) => [one.name, one.kinds, roundToThousandths(one.quantity), one.amount]),
    ],
    note: 'Araçtan işte kullanılan malzeme, kullanıldığı andaki ortalama maliyetle.',
  };
}
