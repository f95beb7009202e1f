import { formatNumberTr, roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { invoiceLineTotal, type StockLineRecord } from '#/model/purchaseInvoice';

/** What one unit comes to; 3 pieces for 38 lira are 12,67 each. */
export const invoiceLineUnitPrice = (line: StockLineRecord) =>
  line.miktar > 0 ? invoiceLineTotal(line) / line.miktar : line.birimFiyat;

const invoiceLineVat = (line: StockLineRecord) =>
  roundAwayFromZero((invoiceLineTotal(line) * line.kdvOrani) / 100);

interface InvoiceSums {
  net: number;
  vat: number;
  grand: number;
}

/** VAT is rounded line by line, as on paper. */
export function invoiceSums(lines: readonly StockLineRecord[]): InvoiceSums {
  const net = sumOf(lines, invoiceLineTotal);
  const vat = sumOf(lines, invoiceLineVat);
  return { net, vat, grand: net + vat };
}

const withKurus = new Intl.NumberFormat('tr-TR', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** "12,67", but "13": prices for one unit are the only amounts with kuruş. */
export function formatPriceInput(price: number): string {
  const rounded = roundAwayFromZero(price * 100) / 100;
  return Number.isInteger(rounded) ? formatNumberTr(rounded) : withKurus.format(rounded);
}

export const formatUnitPrice = (price: number) => `${formatPriceInput(price)}\u00a0₺`;
