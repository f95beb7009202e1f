import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import {
  dueDateInMonth,
  dueDatesOfRecurringExpense,
  dueRecurringExpenses,
  nextDueDateOfRecurringExpense,
  recurringExpense,
  recurringExpenseStatusLine,
  totalToPay,
} from '#/model/recurringExpense';
import { stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const now = momentAt(2026, 3, 10, 9);
const rent = (document: Fields) => recurringExpense.read('g1', document, now);

test('the day of payment lies in its month', () => {
  const days = [0, 45, '15', 31].map((gun) => dueDateInMonth(rent({ gun }), momentAt(2024, 2, 20)));
  expect(days).toEqual([1, 29, 1, 29].map((day) => momentAt(2024, 2, day, 12)));
});

test('every month since the last settled one waits, two years at most', () => {
  const dates = (document: Fields, today = now) => dueDatesOfRecurringExpense(rent(document), today);
  expect(dates({ gun: 15, sonAy: '2025-11' })).toEqual([
    momentAt(2025, 12, 15, 12),
    momentAt(2026, 1, 15, 12),
    momentAt(2026, 2, 15, 12),
  ]);
  const created = (day: number) => ({ gun: 5, olusturma: stored(momentAt(2026, 3, day, 18)) });
  expect(dates(created(5))).toEqual([momentAt(2026, 3, 5, 12)]);
  expect(dates(created(6), momentAt(2026, 4, 5))).toEqual([momentAt(2026, 4, 5, 12)]);
  expect(dates({ sonAy: '2020-01' })).toHaveLength(24);
  expect(dates({ sonAy: '2020-01', aktif: false })).toEqual([]);
});

test("a month paid ahead isn't asked for again", () => {
  const next = (sonAy: string, gun = 1) => nextDueDateOfRecurringExpense(rent({ gun, sonAy }), now);
  expect(next('2026-03')).toEqual(momentAt(2026, 4, 1, 12));
  expect(next('2026-04')).toEqual(momentAt(2026, 5, 1, 12));
  expect(next('2026-02', 20)).toEqual(momentAt(2026, 3, 20, 12));
});

test('the card says what is open, or when it is asked next', () => {
  const line = (document: Fields) => recurringExpenseStatusLine(rent(document), now).text;
  expect(line({ sonAy: '2026-03' })).toBe('Mart kapandı · Nisan ödemesi 22 gün sonra');
  expect(line({ sonAy: '2026-01', gun: 9 })).toBe(
    'Şubat ödenmedi · ödeme günü 29 gün geçti · 2 ay soruluyor',
  );
  const due = dueRecurringExpenses(
    [rent({ sonAy: '2026-02', tutar: 500 }), rent({ sonAy: '2026-01', tutar: 900 })],
    now,
  );
  expect(due.map((one) => one.months)).toEqual([2, 1]);
  expect(totalToPay(due)).toBe(2 * 900 + 500);
});
