import { useEffect, useMemo } from 'react';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { forEachWhileIdle } from '#/kit/forEachWhileIdle';
import { type CustomerRecord, customerSearchTexts, findCustomers, isCustomerListed } from '#/model/customer';

/** The customers that this person finds by what he has typed; undefined until they are known. */
export function useCustomerSearch(query: string): readonly CustomerRecord[] | undefined {
  const customers = useLive(useAppState().customers);
  const business = useBusiness();
  const rights = useRights();
  const isSearching = query.trim() !== '';
  // So that the first letter is answered as soon as the others, with thousands of customers too.
  useEffect(() => forEachWhileIdle(customers ?? [], customerSearchTexts), [customers]);
  const listed = useMemo(() => {
    const viewer = { business, rights };
    return customers?.filter((one) => isCustomerListed(one, viewer, isSearching));
  }, [customers, business, rights.isSalesOnly, isSearching]);
  return useMemo(() => (isSearching && listed ? findCustomers(listed, query) : listed), [listed, query]);
}
