import { useMemo } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { customerFigures } from '#/customers/list/customerFigures';
import { watchQuotes } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { openReceivables } from '#/model/receivables';
import { isSalesRepresentative } from '#/model/user';

/** Follows the session's lists; worked out again only when one of them changes. */
export function useCustomerFigures(now: Date) {
  const session = useAppState();
  const { isletme } = useBusiness();
  const isSalesRep = isSalesRepresentative(useCurrentUser());
  const devices = useLive(session.devices);
  const appointments = useLive(session.openAppointments);
  const jobs = useLive(session.receivableJobs);
  const sales = useLive(session.acceptedSales);
  const { value: quotes } = useWatch(
    () => (isSalesRep ? watchQuotes(session.repository) : EMPTY),
    [session, isSalesRep],
  );
  return useMemo(
    () =>
      customerFigures(
        {
          devices: devices ?? [],
          appointments: appointments ?? [],
          receivables: openReceivables(jobs ?? [], sales ?? [], isletme),
          representativeQuotes: isSalesRep ? (quotes ?? []) : undefined,
        },
        now,
      ),
    [devices, appointments, jobs, sales, isletme, quotes, isSalesRep, now],
  );
}
