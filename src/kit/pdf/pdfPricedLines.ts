import type { PdfColumn } from '#/kit/pdf/buildPdfTable';
import { formatTl } from '#/kit/text/money';
import { formatQuantityWithUnit, smallUnits } from '#/kit/text/numbers';
import { type LineItem, lineAmount } from '#/model/lineItem';

export const pricedLineColumns: PdfColumn[] = [
  { title: 'Kalem', share: 5 },
  { title: 'Miktar', share: 2, alignRight: true },
  { title: 'Birim fiyat', share: 2, alignRight: true },
  { title: 'Tutar', share: 2, alignRight: true },
];

/** Priced by the large unit even when the quantity is told in the small one: 250 gr at 480 TL/kg. */
export const pricedLineRow = (line: LineItem): string[] => [
  line.ad,
  formatQuantityWithUnit(line.birim, line.miktar),
  formatTl(line.birimFiyat) + (smallUnits.has(line.birim) ? `/${line.birim}` : ''),
  formatTl(lineAmount(line)),
];
