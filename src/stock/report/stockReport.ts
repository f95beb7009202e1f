import { roundAwayFromZero } from '#/kit/text/numbers';
import type { SheetRows } from '#/kit/xlsx/buildXlsxWorkbook';
import { type StockCardRecord, stockCostOf } from '#/model/stockCard';

export interface ReportRow {
  title: string;
  subtitle: string;
  value: string;
  /** Smaller, below the value. */
  secondValue?: string;
}

export interface StockReportResult {
  /** The total, above the rows. */
  summary?: string;
  rows: ReportRow[];
  /** Everything, with more columns than a phone has room for. */
  sheet: SheetRows;
  /** What the figures mean. */
  note: string;
}

/** At what the goods cost on average, in whole lira. */
export const stockValueOf = (card: StockCardRecord, quantity: number) =>
  roundAwayFromZero(quantity * stockCostOf(card));
