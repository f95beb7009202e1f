import { afterEach, expect, test, vi } from 'vitest';
import { watchSentQuotesFigure } from '#/app/dashboard/watchSentQuotesFigure';
import { repository } from '#/data/repositoryFor.test.support';
import { SharedList } from '#/data/SharedList';

const server = vi.hoisted(() => ({ sent: { count: 0, total: 0 } }));
vi.mock('#/app/dashboard/refreshTimes', async () => ({ refreshTimes: (await import('rxjs')).of(0) }));
vi.mock('#/data/quoteQueries', () => ({ sentQuotesCountAndTotal: async () => server.sent }));

afterEach(() => void vi.useRealTimers());

test('a quote that was sent is in the figure seconds later', async () => {
  vi.useFakeTimers();
  const latest = new SharedList<readonly string[]>([]);
  const shown: unknown[] = [];
  const watching = watchSentQuotesFigure(repository, latest).subscribe(({ value }) => shown.push(value));
  await vi.advanceTimersByTimeAsync(3000);

  server.sent = { count: 1, total: 30_940 };
  latest.next(['T-0001']);
  latest.next(['T-0001']);
  await vi.advanceTimersByTimeAsync(3000);
  expect(shown).toEqual([{ count: 0, total: 0 }, server.sent]);
  watching.unsubscribe();
});
