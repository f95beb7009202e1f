import {
  catchError,
  combineLatest,
  map,
  NEVER,
  type Observable,
  retry,
  startWith,
  throwError,
  timer,
} from 'rxjs';
import { cloudFailure, within } from '#/data/cloudFailure';
import type { ShownList } from '#/data/line/StoreLine';
import { serverMeanwhile } from '#/data/line/serverFirst';
import {
  between,
  countAndSum,
  type Question,
  readList,
  readListSoon,
  readNow,
  readOne,
  watchConfirmedList,
  watchList,
  watchOne,
} from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { byId } from '#/data/streams';
import { isListKept, watchKnownList } from '#/data/watchKnownList';
import { keptWhole, type WholeList, watchWholeList, wholeFromServer } from '#/data/watchWholeList';
import { withSales } from '#/data/withSales';
import { addDays, startOfMonth } from '#/kit/text/calendar';
import { compareByDateAscending, compareByDateDescending } from '#/kit/text/order';
import { type CostSummary, costSummary } from '#/model/costSummary';
import { type CustomerLinkRecord, customerLink } from '#/model/customerLink';
import { isAwaitingApproval, type QuoteRecord, quote } from '#/model/quote';
import { salesAwaitingAppointment } from '#/model/quoteLists';

const quotes = (repository: DataRepository, question: Omit<Question, 'path'>) =>
  watchList({ path: repository.path('teklifler'), ...question }, quote.read);

/** Sales staff find only what they prepared themselves. */
const own = (repository: DataRepository) => repository.scopeToCurrentUser('hazirlayanUid');

export const watchQuotes = (repository: DataRepository, limit = 300) =>
  quotes(repository, { filters: own(repository), order: '-tarih', limit });

/** `watchQuotes` to look at: among ten thousand quotes a phone finds its newest only after seconds. */
export const showQuotes = (repository: DataRepository): Observable<QuoteRecord[]> => {
  const newest: Question = {
    path: repository.path('teklifler'),
    filters: own(repository),
    order: '-tarih',
    limit: 300,
  };
  const phones = watchConfirmedList(newest, quote.read).pipe(
    map(({ records, confirmed }) => ({ records, isComplete: confirmed })),
  );
  return serverMeanwhile(phones, wholeFromServer(newest, quote.read)).pipe(
    map(({ records }) => records.sort(compareByDateDescending)),
  );
};

/** `watchQuotes` to count by: not before all of them are there, since the phone's copy may hold only some. */
export const watchWholeQuotes = (repository: DataRepository, limit = 300) =>
  watchWholeList(
    { path: repository.path('teklifler'), filters: own(repository), order: '-tarih', limit },
    quote.read,
  );

/** `watchWholeQuotes` for those who have every sale already: says whether they may be added up. */
export const watchLatestQuotes = (repository: DataRepository): Observable<WholeList<QuoteRecord>> =>
  keptWhole(
    watchWholeList(
      { path: repository.path('teklifler'), filters: own(repository), order: '-tarih', limit: 300 },
      quote.read,
    ),
    `teklifToplami_son_${repository.person.id}`,
  );

/** For what is added up by those who don't: the phone's copy may hold only some of the sales. */
export function watchQuotesAndSales(repository: DataRepository): Observable<WholeList<QuoteRecord>> {
  const path = repository.path('teklifler');
  const sold = [...own(repository), ['durum', '==', 'kabul'] as const];
  const both = combineLatest([
    watchWholeList({ path, filters: own(repository), order: '-tarih', limit: 300 }, quote.read),
    watchWholeList({ path, filters: sold }, quote.read),
  ]).pipe(
    map(([latest, sales]) => ({
      records: withSales(latest.records, sales.records),
      isComplete: latest.isComplete && sales.isComplete,
    })),
  );
  return keptWhole(both, `teklifToplami_${repository.person.id}`);
}

/**
 * A quote that was saved a moment ago may not have reached the server, which refuses sales staff what it can't
 * find: it is asked again, or the page would never hear of the approval.
 */
const askAgain = <T>() => retry<T>({ count: 5, delay: (_, attempt) => timer(attempt * 700) });

export const watchQuote = (repository: DataRepository, id: string) =>
  watchOne(repository.path('teklifler', id), quote.read).pipe(
    askAgain(),
    // Still refused, and nothing on its way: it was deleted, or never saved.
    catchError((error) =>
      cloudFailure(error)?.code === 'permission-denied'
        ? quoteAsOfNow(repository, id)
        : throwError(() => error),
    ),
  );

/** A colleague may have acted while a question stood open. */
export const quoteAsOfNow = (repository: DataRepository, id: string) =>
  readNow(repository.path('teklifler', id), quote.read);

export const loadQuoteById = (repository: DataRepository, id: string) =>
  readOne(repository.path('teklifler', id), quote.read);

export const watchQuotesOfCustomer = (repository: DataRepository, customerId: string) =>
  quotes(repository, { filters: [...own(repository), ['musteriId', '==', customerId]] }).pipe(
    map((found) => found.sort(compareByDateDescending)),
  );

export const loadQuotesOfCustomer = (repository: DataRepository, customerId: string) => {
  const filters = [...own(repository), ['musteriId', '==', customerId] as const];
  return readListSoon({ path: repository.path('teklifler'), filters }, quote.read);
};

/** However old, with its revisions. A slow phone would look through thousands of its own for them. */
export const loadQuotesByNumber = (repository: DataRepository, no: number) => {
  const filters = [...own(repository), ['no', '==', no] as const];
  return within(12, readList({ path: repository.path('teklifler'), filters }, quote.read, 'pastStore'));
};

/** Sold in the period. */
export const watchAcceptedQuotesBetween = (repository: DataRepository, start: Date, end: Date) =>
  watchWholeList(
    {
      path: repository.path('teklifler'),
      filters: [['durum', '==', 'kabul'], ...between('sonucTarihi', start, end)],
    },
    quote.read,
  );

/** Sales whose price changed afterwards, by the day of the change: commissions follow them. */
export const watchQuotesByDifferenceDate = (repository: DataRepository, start: Date, end: Date) =>
  watchWholeList(
    { path: repository.path('teklifler'), filters: between('farkTarihi', start, end), limit: 1000 },
    quote.read,
  );

export const watchQuotesWithPriceDifference = (repository: DataRepository) =>
  quotes(repository, { filters: [['farkTutar', '>', 0]] }).pipe(
    map((found) => found.sort(compareByDateDescending)),
  );

/**
 * Given up ones stay for ever. Of 60 days at least: from the first of a month on, so that the phone knows yesterday's
 * question again.
 */
export const watchRecentQuoteDrafts = (repository: DataRepository, now = new Date()) =>
  quotes(repository, {
    filters: [
      ...own(repository),
      ['durum', '==', 'taslak'],
      ['tarih', '>=', startOfMonth(addDays(now, -60))],
    ],
    order: '-tarih',
    limit: 100,
  });

/** All quotes that wait for the customer's answer; undefined when the server can't be asked. */
export async function sentQuotesCountAndTotal(
  repository: DataRepository,
): Promise<{ count: number; total: number } | undefined> {
  const path = repository.path('teklifler');
  const filters = [...own(repository), ['durum', '==', 'gonderildi'] as const];
  try {
    const { count, sum } = await within(12, countAndSum({ path, filters }, 'toplam'));
    return { count, total: sum };
  } catch (error) {
    console.error('Gönderilen teklif özeti okunamadı: ', error);
    return undefined;
  }
}

/** The latest ones, and those that have to be asked about this week, however long ago they were sent. */
export function watchSentQuotes(repository: DataRepository, now = new Date()): Observable<QuoteRecord[]> {
  const sent = [...own(repository), ['durum', '==', 'gonderildi'] as const];
  const due = quotes(repository, {
    filters: [...sent, ['kararTarihi', '<', addDays(now, 8)]],
    order: '-kararTarihi',
    limit: 200,
  }).pipe(
    catchError((error) => {
      console.error('Dönüş günü gelen teklifler okunamadı: ', error);
      return NEVER;
    }),
    startWith<QuoteRecord[]>([]),
  );
  return combineLatest([quotes(repository, { filters: sent, order: '-tarih', limit: 200 }), due]).pipe(
    map(([latest, others]) => {
      const listed = new Set(latest.map((one) => one.id));
      return [...latest, ...others.filter((one) => !listed.has(one.id))];
    }),
  );
}

export const watchQuotesAwaitingApproval = (repository: DataRepository) =>
  quotes(repository, {
    filters: [
      ['onay', '==', 'bekliyor'],
      ['durum', '==', 'taslak'],
    ],
    limit: 100,
  }).pipe(map((found) => found.filter(isAwaitingApproval).sort(compareByDateAscending)));

/** Counter sales have '' there, and aren't found. */
export const watchSalesAwaitingAppointment = (repository: DataRepository) =>
  quotes(repository, {
    filters: [...own(repository), ['durum', '==', 'kabul'], ['randevuId', '==', null]],
  }).pipe(map((sales) => salesAwaitingAppointment(sales, new Date())));

const acceptedSales = (repository: DataRepository): Question => ({
  path: repository.path('teklifler'),
  filters: [['durum', '==', 'kabul']],
});
/** What customers owe is added up from them: a phone that never had them doesn't know. */
export const watchAcceptedSales = (repository: DataRepository, inPieces: ShownList = {}) =>
  watchKnownList({ ...acceptedSales(repository), inPieces }, quote.read, repository.person.id, true);

/**
 * Accepted sales for sums, long before their list has had its turn: as the phone has them, in one go. A new phone takes
 * its time to store them all, so there the server answers.
 */
export const firstAcceptedSales = async (repository: DataRepository): Promise<QuoteRecord[]> => {
  const sales = acceptedSales(repository);
  if (!(await isListKept(sales, repository.person.id))) return readList(sales, quote.read, 'pastStore');
  // Of a list that it follows the client fetches each document by itself, which takes four times as long as reading them
  // all. So it is asked in words that it doesn't know.
  return readList({ ...sales, filters: [['durum', 'in', ['kabul']]] }, quote.read, 'phone');
};

/** By the quote's id. Only for who may see costs. Profits are reckoned from them. */
export const watchQuoteCosts = (
  repository: DataRepository,
  inPieces: ShownList = {},
): Observable<ReadonlyMap<string, CostSummary>> =>
  watchKnownList(
    { path: repository.path('teklifMaliyetleri'), inPieces },
    costSummary.read,
    repository.person.id,
    true,
  ).pipe(map(byId));

export const watchQuoteCost = (repository: DataRepository, quoteId: string) =>
  watchOne(repository.path('teklifMaliyetleri', quoteId), costSummary.read);

/** The page on which the customer answers. A sale goes on without it, so its failures are nobody's concern. */
export const watchCustomerLink = (
  repository: DataRepository,
  quoteId: string,
): Observable<CustomerLinkRecord | null> =>
  watchOne(repository.path('musteriLinkleri', quoteId), customerLink.read).pipe(
    askAgain(),
    catchError(() => NEVER),
  );

/** For accounts that number their quotes on the phone; `counter` is the last number that the business remembers. */
export async function nextQuoteNumber(repository: DataRepository, counter: number): Promise<number> {
  const highest = { path: repository.path('teklifler'), order: '-no', limit: 1 };
  const [last] = await within(5, readList(highest, quote.read)).catch(() => []);
  return Math.max(counter, last?.no ?? 0) + 1;
}
