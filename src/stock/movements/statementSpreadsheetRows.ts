import { formatDateTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { CellValue, SheetRows } from '#/kit/xlsx/buildXlsxWorkbook';
import { movementKindLabel, movementPlaceLabel, type StockMovementRecord } from '#/model/stockMovement';
import { type StockStatementData, statementHasVehicleRows } from '#/stock/movements/prepareStatementRows';

/** What happened, apart from the figures: the same on paper and in a sheet. */
export const movementTexts = (movement: StockMovementRecord, namesPlaces: boolean): string[] => [
  formatDateTime(movement.tarih),
  movementKindLabel(movement),
  ...(namesPlaces ? [movementPlaceLabel(movement)] : []),
  movementDescriptionText(movement),
  movement.yapan,
];

export const movementDescriptionText = ({ aciklama, tur, kaynak }: StockMovementRecord): string =>
  joinNonBlankWithDot([aciklama, tur === 'maliyet' && kaynak ? `fatura ${kaynak}` : '']);

export function statementSpreadsheetRows(statement: StockStatementData, unit: string): SheetRows {
  const namesPlaces = statementHasVehicleRows(statement);
  const inUnit = unit.trim() ? ` (${unit})` : '';
  const headers = [
    'Tarih',
    'Hareket',
    ...(namesPlaces ? ['Yer'] : []),
    'Açıklama',
    'Yapan',
    ...['Giriş', 'Çıkış', 'Kalan'].map((title) => title + inUnit),
    ...(statement.seesCosts ? ['Birim maliyet (₺)', 'Tutar (₺)'] : []),
  ];
  const rows = statement.rows.map((movement): CellValue[] => {
    const { miktar, sonra, birimMaliyet, tutar } = movement;
    return [
      ...movementTexts(movement, namesPlaces),
      miktar > 0 ? miktar : null,
      miktar < 0 ? -miktar : null,
      sonra,
      ...(statement.seesCosts ? [birimMaliyet || null, tutar || null] : []),
    ];
  });
  return [headers, ...rows];
}
