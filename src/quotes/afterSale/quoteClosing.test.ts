import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { quoteClosingFields } from '#/quotes/afterSale/quoteClosing';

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
  },
  now,
);
const same = { difference: 300, note: ' ek iş ', invoiceNumber: ' A1 ', invoiceKind: 'Fiş' };
const fields = (changes: Partial<typeof same>, before = closed) =>
  quoteClosingFields(before, { ...same, ...changes }, 'Selim', now);

test('what was written before keeps its author and its day', () => {
  expect(fields({})).toEqual({
    farkTutar: 300,
    farkNotu: 'ek iş',
    faturaNo: 'A1',
    faturaTuru: 'Fiş',
    faturaTarihi: earlier,
  });
  expect(fields({ difference: 0 })).toMatchObject({ farkYazan: '', farkTarihi: now });
  expect(fields({ difference: 400 })).toMatchObject({ farkYazan: 'Selim', farkTarihi: now });
  expect(fields({ invoiceNumber: 'A2' })).toMatchObject({ faturaTarihi: now });
  expect(fields({ invoiceNumber: '' })).toMatchObject({ faturaNo: '', faturaTuru: '', faturaTarihi: null });
});

test('without an invoice its kind is nobody’s concern', () => {
  const fresh = quote.read('q', {}, now);
  expect(fields({ difference: 0, invoiceNumber: '' }, fresh)).toEqual({
    farkTutar: 0,
    farkNotu: 'ek iş',
    faturaNo: '',
    faturaTarihi: null,
  });
});
