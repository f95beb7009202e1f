import { EMPTY } from 'rxjs';
import { useAppState } from '#/account/appState';
import { watchCustomer } from '#/data/customerQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { type CustomerRecord, findCustomerById } from '#/model/customer';

/** Null when there is no such card, undefined while it loads. A new card is here before the list that will hold it. */
export function useCustomer(id: string): CustomerRecord | null | undefined {
  const { repository, customers } = useAppState();
  const listed = findCustomerById(useLive(customers) ?? [], id);
  const isListed = listed !== undefined;
  const { value, error } = useWatch(
    () => (isListed ? EMPTY : watchCustomer(repository, id)),
    [repository, id, isListed],
  );
  return listed ?? (error ? null : value);
}
