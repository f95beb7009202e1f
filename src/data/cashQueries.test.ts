import { BehaviorSubject, type Observable } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { watchCashDeskOpening, watchCashSinceCount } from '#/data/cashQueries';
import type { ConfirmedList, FoundDocument, Question } from '#/data/query';
import { repository } from '#/data/repositoryFor.test.support';
import { now } from '#/model/samples.test.support';

const answers = vi.hoisted(() => ({ of: {} as Record<string, Observable<unknown>> }));
vi.mock('#/data/line/idle', () => ({ storeIsIdle: async () => {} }));
vi.mock('#/data/query', () => ({
  between: () => [],
  watchConfirmedList: ({ path }: Question) => answers.of[path.split('/').at(-1)!],
  watchDocument: () => answers.of.acilis,
}));

test('the part of the cash book that a phone happens to keep is never called whole', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const list = (ids: string[], confirmed: boolean): ConfirmedList<unknown> => ({
    records: ids.map((id) => ({ id })),
    confirmed,
    pending: new Set(),
  });
  const payments = new BehaviorSubject(list(['bir'], false));
  answers.of = { tahsilatlar: payments, kasa: new BehaviorSubject(list([], true)) };
  const seen: [boolean, number][] = [];
  const subscription = watchCashSinceCount(repository, now).subscribe(({ isComplete, collections }) =>
    seen.push([isComplete, collections.length]),
  );
  onTestFinished(() => subscription.unsubscribe());

  expect(seen).toEqual([]);
  await vi.advanceTimersByTimeAsync(10_000);
  payments.next(list(['bir', 'iki'], true));
  expect([seen[0], seen.at(-1)]).toEqual([
    [false, 1],
    [true, 2],
  ]);
});

test('a phone without its copy of the last count asks for no other opening', () => {
  const opening = new BehaviorSubject<FoundDocument>({ fields: undefined, fromCache: true });
  answers.of = { acilis: opening };
  const seen: (number | undefined)[] = [];
  const subscription = watchCashDeskOpening(repository).subscribe((found) => seen.push(found?.tutar));
  onTestFinished(() => subscription.unsubscribe());
  expect(seen).toEqual([]);
  opening.next({ fields: { tutar: 500, tarih: now }, fromCache: false });
  opening.next({ fields: undefined, fromCache: false });
  expect(seen).toEqual([500, undefined]);
});
