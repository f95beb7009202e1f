/*
 * Pins the refund rules and the line that describes a refund, down to the exact Turkish texts.
 */
import { expect, test } from 'vitest';
import { refundEntryText, validateRefund } from '#/cash/refund/refundTexts';

test('a refund needs an amount within what was paid, and a reason', () => {
  // The limit is 300 throughout, so 300 itself must pass and 301 must not.
  const problem = (amount: number | null, reason = 'Fazla alındı') => validateRefund(300, { amount, reason });
  expect(problem(300)).toBeUndefined();
  // The reason is blank as well, which shows that the amount is judged first. The escape is a
  // non-breaking space.
  expect(problem(301, '')).toBe('En çok 300\u00a0₺ iade edilebilir.');
  expect([problem(0), problem(null, '')]).toEqual(['İade tutarını yaz.', 'İade tutarını yaz.']);
  expect(problem(300, ' ')).toBe('İade sebebini yaz.');
});

test('a refund that the cash desk took back says so', () => {
  const refund = { tutar: 200, sebep: 'Fazla alındı', eden: 'Ada', tarih: new Date('2026-03-05T09:00:00Z') };
  const text = '200\u00a0₺ iade edildi · 5 Mart · Fazla alındı · Ada';
  expect(refundEntryText({ ...refund, iptal: false })).toBe(text);
  expect(refundEntryText({ ...refund, iptal: true })).toBe(`${text} · kasadan iptal edildi`);
});
