/*
 * Joins three separate watches, of a customer's jobs, quotes and collections, into one set of
 * books, and sums up their failures and retries as one.
 */
import { map, of } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import type { CustomerBooks } from '#/cash/statement/statementLines';
import { watchCollectionsOfCustomer } from '#/data/cashQueries';
import { watchJobsOfCustomer } from '#/data/jobQueries';
import { watchQuotesOfCustomer } from '#/data/quoteQueries';
import { useWatch } from '#/data/useWatch';

/** Undefined until all of it has been read. */
export function useCustomerBooks(customerId: string) {
  const { repository } = useAppState();
  const { isletme } = useBusiness();
  // Shared by the three watches, so that they change over together to another customer or another
  // isletme setting.
  const key = [repository, customerId, isletme];
  const jobs = useWatch(() => watchJobsOfCustomer(repository, customerId), key);
  // Without isletme an empty list is given at once, so the books need not wait for quotes that do
  // not count.
  const quotes = useWatch(() => (isletme ? watchQuotesOfCustomer(repository, customerId) : of([])), key);
  const collections = useWatch(
    () =>
      watchCollectionsOfCustomer(repository, customerId).pipe(
        // Where sales are no debts, what was paid on them is no credit.
        map((found) => (isletme ? found : found.filter((one) => one.teklifId === ''))),
      ),
    key,
  );
  const parts = [jobs, quotes, collections];
  // An empty list is truthy, so a customer without quotes still gets books; only a part that has
  // no value yet holds them back.
  const books: CustomerBooks | undefined = jobs.value &&
    quotes.value &&
    collections.value && { jobs: jobs.value, quotes: quotes.value, collections: collections.value };
  return {
    books,
    failed: parts.some((part) => part.error !== undefined),
    // Restarts all three, also those that had not failed.
    retry: () => {
      for (const part of parts) part.retry();
    },
  };
}
