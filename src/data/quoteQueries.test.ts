/*
 * Feeds hand-made answers into `watchWholeQuotes` and records how many quotes each result holds.
 * An unconfirmed answer is held back until a confirmed one has come; after that, unconfirmed ones
 * pass too.
 */
import { Subject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import type { ConfirmedList } from '#/data/query';
import { watchWholeQuotes } from '#/data/quoteQueries';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { type QuoteRecord, quote } from '#/model/quote';
import { readUserProfile } from '#/model/user';

const answers = new Subject<ConfirmedList<QuoteRecord>>();
// `answers` is read only when the function is called. Vitest lifts the mock above the imports,
// where the constant doesn't exist yet.
vi.mock('#/data/query', () => ({ watchConfirmedList: () => answers }));

test('quotes are counted once all of them are there, not as many as the phone happened to keep', () => {
  const counts: number[] = [];
  const subscription = watchWholeQuotes(repositoryFor(readUserProfile('b', {}))).subscribe(({ records }) =>
    counts.push(records.length),
  );
  const answer = (count: number, confirmed: boolean) =>
    answers.next({
      records: Array.from({ length: count }, (_, index) => quote.read(`${index}`, {}, new Date(0))),
      confirmed,
      pending: new Set(),
    });
  answer(0, false);
  answer(10, true);
  // Later without a connection, with one written here.
  answer(11, false);
  subscription.unsubscribe();
  expect(counts).toEqual([10, 11]);
});
