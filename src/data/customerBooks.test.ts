import { BehaviorSubject, type Observable } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { watchCustomerBooks } from '#/data/customerBooks';
import type { ConfirmedList, Question } from '#/data/query';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { collection } from '#/model/collection';
import { now } from '#/model/samples.test.support';
import { user } from '#/model/user';

type Answer = ConfirmedList<unknown>;
const answers = vi.hoisted(() => ({ of: {} as Record<string, Observable<unknown>> }));
vi.mock('#/data/line/idle', () => ({ storeIsIdle: async () => {} }));
vi.mock('#/data/query', () => ({
  watchConfirmedList: ({ path }: Question) => answers.of[path.split('/').at(-1)!],
}));

const part = (records: unknown[], confirmed: boolean): Answer => ({ records, confirmed, pending: new Set() });

test('half an account is shown only when the server stays away, and never called whole', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const payments = new BehaviorSubject(part([], false));
  answers.of = {
    isler: new BehaviorSubject(part([], true)),
    teklifler: new BehaviorSubject(part([], true)),
    tahsilatlar: payments,
  };
  const business = user.read('patron', { isletme: true }, now);
  const seen: [boolean, number][] = [];
  const subscription = watchCustomerBooks(repositoryFor(business), 'ece').subscribe(({ isComplete, books }) =>
    seen.push([isComplete, books.collections.length]),
  );
  onTestFinished(() => subscription.unsubscribe());

  expect(seen).toEqual([]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(seen.at(-1)).toEqual([false, 0]);
  const paid = collection.read('a', { tutar: 5 }, now);
  const cancelled = collection.read('b', { tutar: 5, iptal: true }, now);
  payments.next(part([paid, cancelled], true));
  expect(seen.at(-1)).toEqual([true, 1]);
  // Without a line again, it is what it was.
  payments.next(part([paid], false));
  expect(seen.at(-1)).toEqual([true, 1]);
});
