import { debounceTime, map, merge, type Observable, skip, switchMap } from 'rxjs';
import { refreshTimes } from '#/app/dashboard/refreshTimes';
import { sentQuotesCountAndTotal } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { loadStateOf } from '#/kit/loadState';

/** Only the server can count all of them, and it tells of no change: the latest ones do. */
export const watchSentQuotesFigure = (repository: DataRepository, latest: Observable<unknown>) =>
  merge(refreshTimes, latest.pipe(skip(1), debounceTime(1000))).pipe(
    switchMap(() => sentQuotesCountAndTotal(repository)),
    map((found) => loadStateOf(found, true)),
  );
