import type { QuoteRecord } from '#/model/quote';
import type { Fields } from '#/model/writes';

export const invoiceKinds = ['e-Arşiv', 'e-Fatura', 'Kâğıt fatura', 'Fiş'] as const;

export interface QuoteClosing {
  /** What the salesperson is credited with beyond the quote. */
  difference: number;
  note: string;
  invoiceNumber: string;
  invoiceKind: string;
}

/** An unchanged entry keeps its author and its day: commissions are paid by them. */
export function quoteClosingFields(quote: QuoteRecord, closing: QuoteClosing, by: string, now: Date): Fields {
  const { difference, note, invoiceNumber, invoiceKind } = closing;
  const number = invoiceNumber.trim();
  const isNewDifference = difference !== quote.farkTutar || (difference !== 0 && !quote.farkTarihi);
  const isSameInvoice = number === quote.faturaNo && quote.faturaTarihi !== null;
  return {
    farkTutar: difference,
    farkNotu: note.trim(),
    ...(isNewDifference && { farkYazan: difference === 0 ? '' : by, farkTarihi: now }),
    faturaNo: number,
    ...((number || quote.faturaTuru) && { faturaTuru: number ? invoiceKind : '' }),
    faturaTarihi: number ? (isSameInvoice ? quote.faturaTarihi : now) : null,
  };
}

export function invoiceDeadlineHint(daysLeft: number | null): string | undefined {
  if (daysLeft === null) return undefined;
  return daysLeft < 0
    ? `Fatura süresi ${-daysLeft} gün geçti (7 gün kuralı)`
    : `Fatura için ${daysLeft} gün kaldı (7 gün kuralı)`;
}
