import type { Observable } from 'rxjs';
import { useAppState } from '#/account/appState';
import type { DataRepository } from '#/data/repository';
import { useWatch, type Watched } from '#/data/useWatch';

/** What can be compared by its value. */
type Plain =
  string | number | boolean | Date | undefined | readonly Plain[] | { readonly [key: string]: Plain };

/**
 * A query of the signed-in person's business, asked anew when an argument changes:
 *
 *     const quotes = useQuery(watchQuotesOfCustomer, customerId);
 *
 * A date or `{ limit }` may be made at each drawing. The query may not: written in place, it would be asked for ever.
 */
export function useQuery<Arguments extends readonly Plain[], Found>(
  query: (repository: DataRepository, ...given: Arguments) => Observable<Found>,
  ...given: NoInfer<Arguments>
): Watched<Found> {
  const { repository } = useAppState();
  return useWatch(() => query(repository, ...given), [repository, query, JSON.stringify(given)]);
}
