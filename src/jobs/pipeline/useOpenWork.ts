import { EMPTY, from } from 'rxjs';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { customerNameById } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import type { Receivables } from '#/model/receivables';
import { teamTechnicians } from '#/model/rights';
import { asAssignedNow } from '#/model/technicianWhoLeft';
import type { OpenWork } from '#/model/workPipeline';
import { loadTechnicianBalances } from '#/payroll/balance/loadTechnicianBalances';

/** Everything that the board is made of; money only for those who collect it. */
export function useOpenWork(quotes: readonly QuoteRecord[], receivables: Receivables): OpenWork {
  const session = useAppState();
  const business = useBusiness();
  const collectsMoney = useRights().usesCashDesk && business.isletme;
  const customers = useLive(session.customers) ?? [];
  const { value: technicianBalances = null } = useWatch(
    () =>
      collectsMoney ? from(loadTechnicianBalances(session.repository, teamTechnicians(business))) : EMPTY,
    [session, collectsMoney],
  );
  return {
    appointments: asAssignedNow(useLive(session.openAppointments) ?? [], business),
    surveysAwaitingJob: useLive(session.surveysAwaitingJob),
    awaitingControl: useLive(session.jobsAwaitingCheck),
    quotes,
    awaitingApproval: useLive(session.quotesAwaitingApproval),
    salesAwaitingAppointment: useLive(session.salesAwaitingAppointment),
    receivables: collectsMoney ? receivables : null,
    showFinance: collectsMoney,
    technicianBalances,
    memberName: (uid) => business.ekip[uid]?.ad ?? '',
    customerName: (id) => customerNameById(customers, id),
  };
}
