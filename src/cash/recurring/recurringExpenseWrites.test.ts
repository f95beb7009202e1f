/*
 * Checks the writes that pay a month, the search for a payment typed by hand, and the Turkish day
 * labels. The functions under test get their clock and ids as arguments, so the expected paths and
 * dates are exact.
 */
import { expect, test } from 'vitest';
import { dayOfMonthLabel } from '#/cash/recurring/dayOfMonthLabel';
import { payMonthWrites, typedPayment } from '#/cash/recurring/recurringExpenseWrites';
import { repository } from '#/data/repositoryFor.test.support';
import { momentAt } from '#/kit/text/calendar';
import { cashMovement } from '#/model/cashMovement';
import { recurringExpense } from '#/model/recurringExpense';

/**
 * Months count from 1 here: this is 20 March 2026, as the key '2026-03' below confirms.
 */
const now = momentAt(2026, 3, 20, 9);
const rent = recurringExpense.read('kira', { ad: 'Dükkân', kategori: 'Kira', tutar: 900, gun: 5 }, now);

// Each row gives a due day, the dates expected on the cash entry, and the month that gets closed.
// The due day is always the 5th, before, in or after the month of now.
test.each([
  ['this month’s rent is of today', momentAt(2026, 3, 5, 12), { tarih: now }, '2026-03'],
  ['last month’s stays there, and is paid now', momentAt(2026, 2, 5, 12), { odendi: now }, '2026-02'],
  ['so does next month’s', momentAt(2026, 4, 5, 12), { odendi: now }, '2026-04'],
])('%s', (_, due, dates, sonAy) => {
  // 950 is paid where the expense says 900: the entry carries the amount that was answered.
  const paid = {
    gider: true,
    tutar: 950,
    kategori: 'Kira',
    aciklama: 'Dükkân',
    kaynak: 'tekrar',
    kaynakId: 'kira',
  };
  // The dates of the row are spread last, so this month's tarih replaces the due day. The order of
  // the writes counts too: entry first, then the closed month.
  expect(payMonthWrites(rent, due, 950, { repository, newId: () => 'yeni', now })).toEqual([
    { path: 'users/patron/kasa/yeni', set: { ...paid, tarih: due, ...dates } },
    { path: 'users/patron/kasaTanimlari/kira', update: { sonAy } },
  ]);
});

test.each([
  ['typed by hand', {}, true],
  ['another bill', { kategori: 'Fatura' }, false],
  ['another sum', { tutar: 800 }, false],
  ['another month, by the same question', { kaynak: 'tekrar' }, false],
  ['cancelled since', { iptal: true }, false],
])('rent that may stand in the desk already: %s', (_, fields, isThere) => {
  // The unchanged entry matches; each further row alters one field, which is enough to rule it
  // out.
  const entry = cashMovement.read('e', { gider: true, kategori: 'Kira', tutar: 900, ...fields }, now);
  expect(typedPayment([entry], rent, 900) !== undefined).toBe(isThere);
});

test('days of the month are spoken of in Turkish', () => {
  // 10, 20 and 30 take their suffix from the tens, the others from the last digit.
  const labels = [1, 2, 3, 4, 6, 9, 10, 20, 26, 30, 31].map(dayOfMonthLabel).join(', ');
  expect(labels.replaceAll('ayın ', '')).toBe(
    "1'i, 2'si, 3'ü, 4'ü, 6'sı, 9'u, 10'u, 20'si, 26'sı, 30'u, 31'i",
  );
});
