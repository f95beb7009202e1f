import { useMemo } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { knowsAllDebts } from '#/account/SharedLists';
import { useReceivables } from '#/account/useReceivables';
import { customerFigures } from '#/customers/list/customerFigures';
import { watchQuotesAndSales } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { isSalesRepresentative } from '#/model/user';

/** Follows the session's lists; worked out again only when one of them changes. */
export function useCustomerFigures(now: Date) {
  const session = useAppState();
  const isSalesRep = isSalesRepresentative(useCurrentUser());
  const devices = useLive(session.devices);
  const appointments = useLive(session.openAppointments);
  const business = useBusiness();
  const knowsDebts = knowsAllDebts(useRights(), business);
  const receivables = useReceivables({ forSums: true });
  const { value: quotes } = useWatch(
    () => (isSalesRep ? watchQuotesAndSales(session.repository) : EMPTY),
    [session, isSalesRep],
  );
  return useMemo(
    () =>
      customerFigures(
        {
          devices: devices ?? [],
          appointments: appointments ?? [],
          receivables: (knowsDebts && receivables) || { jobs: [], sales: [] },
          representativeQuotes: isSalesRep ? (quotes?.records ?? []) : undefined,
          business,
        },
        now,
      ),
    [devices, appointments, receivables, knowsDebts, quotes, isSalesRep, business, now],
  );
}
