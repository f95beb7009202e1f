import type { QuoteRecord } from '#/model/quote';
import type { Fields } from '#/model/writes';

export const invoiceKinds = ['e-Arşiv', 'e-Fatura', 'Kâğıt fatura', 'Fiş'] as const;

export interface QuoteClosing {
  /** What the salesperson is credited with beyond the quote. */
  difference: number;
  note: string;
  invoiceNumber: string;
  invoiceKind: string;
  /** Null until somebody has chosen it: then it is the day on which the number is entered. */
  invoiceDate: Date | null;
  /** What the invoice adds to a price without VAT. */
  invoiceVat: number;
}

export const closingOf = (quote: QuoteRecord): QuoteClosing => ({
  difference: quote.farkTutar,
  note: quote.farkNotu,
  invoiceNumber: quote.faturaNo,
  invoiceKind: quote.faturaTuru,
  invoiceDate: quote.faturaTarihi,
  invoiceVat: quote.faturaKdv,
});

const changesInvoiceDate = (opened: QuoteClosing, closing: QuoteClosing): boolean =>
  closing.invoiceDate?.getTime() !== opened.invoiceDate?.getTime();

const changesInvoice = (opened: QuoteClosing, closing: QuoteClosing): boolean => {
  const number = closing.invoiceNumber.trim();
  return (
    number !== opened.invoiceNumber.trim() ||
    (number !== '' &&
      (closing.invoiceKind !== opened.invoiceKind ||
        closing.invoiceVat !== opened.invoiceVat ||
        changesInvoiceDate(opened, closing)))
  );
};

/** A colleague has entered another number meanwhile: one of two invoices is wrong, and no phone knows which. */
export function otherInvoiceMeanwhile(
  latest: QuoteRecord,
  { opened, closing }: { opened: QuoteClosing; closing: QuoteClosing },
): string | null {
  const isKnown = [opened, closing].some(
    ({ invoiceNumber }) => invoiceNumber.trim() === latest.faturaNo.trim(),
  );
  if (isKnown || !changesInvoice(opened, closing)) return null;
  return `Fatura no bu arada değişti: ${latest.faturaNo.trim() || 'yok'}. Kapanış kaydedilmedi.`;
}

/**
 * The difference and the invoice are entered by two people, so only the half that was changed is written. An
 * unchanged amount keeps its author and its day: commissions are paid by them. The invoice keeps its day, too, when its
 * number is corrected: the month of its VAT goes by that.
 */
export function quoteClosingFields(
  latest: QuoteRecord,
  { opened, closing }: { opened: QuoteClosing; closing: QuoteClosing },
  by: string,
  now: Date,
): Fields {
  const { difference, invoiceKind, invoiceVat } = closing;
  const note = closing.note.trim();
  const number = closing.invoiceNumber.trim();
  // Whoever corrects the reason alone may not have seen a colleague's newer amount.
  const isOtherAmount = difference !== opened.difference;
  const amount = isOtherAmount ? difference : latest.farkTutar;
  const isNewAmount = amount !== latest.farkTutar || (amount !== 0 && !latest.farkTarihi);
  const isOtherNote = note !== opened.note.trim();
  const chosenDate = changesInvoiceDate(opened, closing) ? closing.invoiceDate : null;
  return {
    ...(isOtherAmount && { farkTutar: amount }),
    ...(isOtherNote && { farkNotu: note }),
    ...((isOtherAmount || isOtherNote) &&
      isNewAmount && { farkYazan: amount === 0 ? '' : by, farkTarihi: now }),
    ...(changesInvoice(opened, closing) && {
      faturaNo: number,
      faturaTuru: number ? invoiceKind : '',
      faturaTarihi: number ? (chosenDate ?? latest.faturaTarihi ?? now) : null,
      faturaKdv: number ? invoiceVat : 0,
    }),
  };
}

export function invoiceDeadlineHint(daysLeft: number | null): string | undefined {
  if (daysLeft === null) return undefined;
  return daysLeft < 0
    ? `Fatura süresi ${-daysLeft} gün geçti (7 gün kuralı)`
    : `Fatura için ${daysLeft} gün kaldı (7 gün kuralı)`;
}
