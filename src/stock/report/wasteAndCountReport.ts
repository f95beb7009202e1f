import { formatDateDdMmYyyy, formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit, roundToThousandths } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { movementKindLabel, movementPlaceLabel, type StockMovementRecord } from '#/model/stockMovement';
import type { StockReportResult } from '#/stock/report/stockReport';

/** What was corrected by hand or by a count, newest first. */
export function buildWasteAndCountReport(movements: readonly StockMovementRecord[]): StockReportResult {
  const corrections = movements.filter(({ tur }) => tur === 'sayim' || tur === 'duzeltme');
  return {
    rows: corrections.map((one) => ({
      title: one.ad || 'Stok kartı',
      subtitle: joinNonBlankWithDot([
        formatDayMonth(one.tarih),
        movementPlaceLabel(one),
        movementKindLabel(one),
        one.aciklama,
      ]),
      value: (one.miktar > 0 ? '+' : '−') + formatQuantityWithUnit(one.birim, Math.abs(one.miktar)),
      ...(one.tutar !== 0 && { secondValue: formatLira(Math.abs(one.tutar)) }),
    })),
    sheet: [
      ['Tarih', 'Ürün', 'Yer', 'Tür', 'Miktar', 'Tutar', 'Açıklama', 'Yapan'],
      ...corrections.map((one) => [
        formatDateDdMmYyyy(one.tarih),
        one.ad,
        movementPlaceLabel(one),
        movementKindLabel(one),
        roundToThousandths(one.miktar),
        one.tutar,
        one.aciklama,
        one.yapan,
      ]),
    ],
    note: 'Sayım farkları (sebebiyle) ve elle düzeltmeler.',
  };
}
