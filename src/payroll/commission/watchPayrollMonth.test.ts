/*
 * Checks that a payroll month stays null until its sales are confirmed. The query layer is
 * replaced: quotes come from a subject that the test drives, every other list is empty and
 * confirmed at once, so only the quotes can hold the month back.
 */
import { BehaviorSubject } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { ConfirmedList, Question } from '#/data/query';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { monthPeriodOf } from '#/kit/text/periods';
import { user } from '#/model/user';
import { watchPayrollMonth } from '#/payroll/commission/watchPayrollMonth';

/**
 * Hoisted because mock factories run before the module's own constants exist; the test puts its
 * subject in later.
 */
const sales = vi.hoisted(() => ({ list: undefined as unknown }));
vi.mock('#/data/query', async () => {
  const { of } = await import('rxjs');
  return {
    between: () => [],
    watchConfirmedList: ({ path }: Question) =>
      path.endsWith('teklifler') ? sales.list : of({ records: [], confirmed: true }),
  };
});
vi.mock('#/data/line/idle', () => ({ storeIsIdle: async () => {} }));

test('nobody is paid by the sales that a phone happens to keep', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const found = (records: string[], confirmed: boolean) =>
    ({ records, confirmed, pending: new Set() }) satisfies ConfirmedList<string>;
  const answer = new BehaviorSubject(found(['bir'], false));
  sales.list = answer;
  const now = new Date('2026-12-30T09:00:00Z');
  const owner = user.read('patron', {}, now);
  const repository = repositoryFor(owner);
  const seen: unknown[] = [];
  // A null month is recorded as null itself, so it can be told from a month without sales.
  const subscription = watchPayrollMonth(repository, monthPeriodOf(now)).subscribe((month) =>
    seen.push(month?.accepted ?? month),
  );
  onTestFinished(() => subscription.unsubscribe());

  expect(seen).toEqual([]);
  await vi.advanceTimersByTimeAsync(10_000);
  // Compared as a set, since null may come more than once; what matters is that the unconfirmed
  // "bir" never got through.
  expect(new Set(seen)).toEqual(new Set([null]));
  answer.next(found(['bir', 'iki'], true));
  expect(seen.at(-1)).toEqual(['bir', 'iki']);
});
