/*
 * Joins the live lists of the session into the one object that the search takes, and rebuilds it
 * when a list changes. Customers go in twice, whole for typed queries and filtered for the empty
 * one; appointments are cut to what this person may see.
 */
import { useMemo } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import type { Searched } from '#/customers/search/globalSearchResults';
import { watchQuotes } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { withSales } from '#/data/withSales';
import { isCustomerListed } from '#/model/customer';
import { canSeeAppointment } from '#/model/rights';

/** The records that this person may find; undefined until the customers are known. */
export function useSearched(): Searched | undefined {
  const session = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const rights = useRights();
  const customers = useLive(session.customers);
  const devices = useLive(session.devices);
  const appointments = useLive(session.openAppointments);
  const sales = useLive(session.acceptedSales);
  const sent = useLive(session.sentQuotes);
  // `EMPTY` never emits, so without the right to quotes no query is opened.
  const { value: latest } = useWatch(
    () => (rights.usesQuotes ? watchQuotes(session.repository) : EMPTY),
    [session, rights.usesQuotes],
  );
  // Only the customers are waited for: a list that hasn't come yet counts as empty and fills in
  // later.
  return useMemo(
    () =>
      customers && {
        customers,
        listed: customers.filter((one) => isCustomerListed(one, { business, rights })),
        devices: devices ?? [],
        appointments: (appointments ?? []).filter((one) => canSeeAppointment(person, business, one)),
        quotes: withSales(latest ?? [], sales ?? [], sent),
        business,
      },
    [customers, devices, appointments, latest, sales, sent, person, business, rights.isSalesOnly],
  );
}
