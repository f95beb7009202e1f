import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import {
  closingOf,
  otherInvoiceMeanwhile,
  type QuoteClosing,
  quoteClosingFields,
} from '#/quotes/afterSale/quoteClosing';

const now = new Date('2026-12-30T09:00:00Z');
const earlier = new Date('2026-12-01T09:00:00Z');
const stored = { toDate: () => earlier };
const closed = quote.read(
  'q',
  {
    farkTutar: 300,
    farkYazan: 'Hülya',
    farkTarihi: stored,
    faturaNo: 'A1',
    faturaTuru: 'Fiş',
    faturaTarihi: stored,
    faturaKdv: 200,
  },
  now,
);
const fields = (changes: Partial<QuoteClosing>, latest = closed, opened = closed) => {
  const closing = { ...closingOf(opened), ...changes };
  return quoteClosingFields(latest, { opened: closingOf(opened), closing }, 'Selim', now);
};

test('what was written before keeps its author and its day', () => {
  expect(fields({})).toEqual({});
  expect(fields({ note: ' ek iş ' })).toEqual({ farkNotu: 'ek iş' });
  const raised = { ...closed, farkTutar: 600 };
  expect(fields({ note: 'ek iş' }, raised)).toEqual({ farkNotu: 'ek iş' });
  expect(fields({ difference: 0 })).toMatchObject({ farkYazan: '', farkTarihi: now });
  expect(fields({ difference: 400 })).toMatchObject({ farkYazan: 'Selim', farkTarihi: now });
  expect(fields({ invoiceKind: 'e-Fatura' })).toEqual({
    faturaNo: 'A1',
    faturaTuru: 'e-Fatura',
    faturaTarihi: earlier,
    faturaKdv: 200,
  });
  expect(fields({ invoiceVat: 100 })).toMatchObject({
    faturaNo: 'A1',
    faturaTarihi: earlier,
    faturaKdv: 100,
  });
  // The month of its VAT goes by the invoice's day, not by the one on which a number is typed or put right.
  expect(fields({ invoiceNumber: 'A2' })).toMatchObject({ faturaTarihi: earlier, faturaKdv: 200 });
  const chosen = new Date('2026-11-30T21:00:00Z');
  expect(fields({ invoiceDate: chosen })).toMatchObject({ faturaNo: 'A1', faturaTarihi: chosen });
  const none = { faturaNo: '', faturaTuru: '', faturaTarihi: null, faturaKdv: 0 };
  expect(fields({ invoiceNumber: '', invoiceDate: chosen })).toEqual(none);
});

test('two people at one sale, one with the invoice and one with the difference, keep each other’s entry', () => {
  const fresh = quote.read('q', {}, now);
  // The form proposes the VAT before there is an invoice.
  expect(fields({ difference: 250, note: 'Vinç', invoiceVat: 200 }, closed, fresh)).toEqual({
    farkTutar: 250,
    farkNotu: 'Vinç',
    farkYazan: 'Selim',
    farkTarihi: now,
  });
  expect(Object.keys(fields({ invoiceNumber: 'B7', invoiceKind: 'Fiş' }, closed, fresh))).toEqual([
    'faturaNo',
    'faturaTuru',
    'faturaTarihi',
    'faturaKdv',
  ]);
  expect(fields({ invoiceKind: 'e-Arşiv' }, fresh, fresh)).toEqual({});
  expect(fields({ invoiceNumber: 'B7' }, fresh, fresh)).toMatchObject({ faturaTarihi: now });
});

test('two numbers for one sale: who saves second reads of the first', () => {
  const fresh = quote.read('q', {}, now);
  const problem = (changes: Partial<QuoteClosing>, latest = closed, opened = fresh) => {
    const closing = { ...closingOf(opened), ...changes };
    return otherInvoiceMeanwhile(latest, { opened: closingOf(opened), closing });
  };
  expect(problem({ invoiceNumber: 'B7' })).toBe('Fatura no bu arada değişti: A1. Kapanış kaydedilmedi.');
  expect(problem({ invoiceKind: 'e-Fatura' }, { ...closed, faturaNo: 'A2' }, closed)).toContain('A2');
  expect(problem({ invoiceNumber: 'B7' }, fresh, closed)).toContain('yok');

  expect(problem({ invoiceNumber: 'A1 ' })).toBe(null);
  expect(problem({ difference: 250 })).toBe(null);
  expect(problem({ invoiceNumber: 'B7' }, closed, closed)).toBe(null);
});
