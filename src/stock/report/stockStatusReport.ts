/*
 * Lists the products by name with their stock in the depot and in the vehicles, and values the two
 * together. The quantities in vehicles are first gathered per card; each card then becomes one
 * line, from which both the rows and the sheet are made.
 */
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit, roundToThousandths, sumOf } from '#/kit/text/numbers';
import { compareByNameTurkish } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type StockCardRecord, stockCostOf } from '#/model/stockCard';
import type { StockCustodyRecord } from '#/model/stockCustody';
import { type StockReportResult, stockValueOf } from '#/stock/report/stockReport';
import { vehicleQuantitiesByCard } from '#/stock/vehicleQuantities';

/** What there is, in the depot and in the vehicles, and what it is worth. */
export function buildStockStatusReport(
  cards: readonly StockCardRecord[],
  custody: readonly StockCustodyRecord[],
  isTeam: boolean,
): StockReportResult {
  const inVehicles = vehicleQuantitiesByCard(custody);
  // Sorted as a copy, since sort changes its array and this one belongs to the caller.
  const lines = [...cards].sort(compareByNameTurkish).map((card) => {
    const vehicles = inVehicles.get(card.id) ?? 0;
    const total = card.miktar + vehicles;
    // A negative reservation counts as none. Otherwise 2 in the depot with -2 reserved would show
    // 4 as available.
    return { card, vehicles, total, reserved: Math.max(card.rezerve, 0), value: stockValueOf(card, total) };
  });
  // Adds values already rounded to whole lira, so the total agrees with the lines above it.
  const totalValue = sumOf(lines, (line) => line.value);
  // The sheet derives what is available as depot less reserved, so that goods in vehicles don't
  // count there. Quantities are rounded to thousandths just for the sheet; the value was worked
  // out from the unrounded total.
  return {
    summary: `Toplam stok değeri ${formatLira(totalValue)} (ana depo ve araçlar, ortalama maliyetle)`,
    rows: lines.map(({ card, vehicles, total, reserved, value }) => {
      const said = (quantity: number) => formatQuantityWithUnit(card.birim, quantity);
      return {
        title: card.ad,
        subtitle: joinNonBlankWithDot([
          `Depo ${said(card.miktar)}`,
          reserved > 0 ? `ayrılan ${said(reserved)}` : '',
          vehicles > 0 ? `araçlarda ${said(vehicles)}` : '',
        ]),
        value: formatLira(value),
        secondValue: said(total),
      };
    }),
    sheet: [
      [
        'Ürün',
        'Kod',
        'Birim',
        'Ana depo',
        'Ayrılan',
        'Kullanılabilir',
        'Araçlarda',
        'Toplam',
        'Ortalama maliyet',
        'Değer',
      ],
      ...lines.map(({ card, vehicles, total, reserved, value }) => [
        card.ad,
        card.kod,
        card.birim,
        ...[card.miktar, reserved, card.miktar - reserved, vehicles, total].map(roundToThousandths),
        stockCostOf(card),
        value,
      ]),
      ['Toplam', '', '', '', '', '', '', '', '', totalValue],
    ],
    note:
      isTeam && custody.length === 0
        ? 'Araçlardaki malzeme bu hesapta görünmüyorsa departmanın araçları görmüyordur.'
        : '',
  };
}
