import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { customerNameById } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import { openReceivables } from '#/model/receivables';
import type { OpenWork } from '#/model/workPipeline';

/** Everything that the board is made of; money only for those who collect it. */
export function useOpenWork(quotes: readonly QuoteRecord[]): OpenWork {
  const session = useAppState();
  const business = useBusiness();
  const collectsMoney = useRights().usesCashDesk && business.isletme;
  const receivableJobs = useLive(session.receivableJobs) ?? [];
  const acceptedSales = useLive(session.acceptedSales) ?? [];
  const customers = useLive(session.customers) ?? [];
  return {
    appointments: useLive(session.openAppointments) ?? [],
    surveysAwaitingJob: useLive(session.surveysAwaitingJob),
    awaitingControl: useLive(session.jobsAwaitingCheck),
    quotes,
    awaitingApproval: useLive(session.quotesAwaitingApproval),
    salesAwaitingAppointment: useLive(session.salesAwaitingAppointment),
    receivables: collectsMoney ? openReceivables(receivableJobs, acceptedSales, business.isletme) : null,
    // Pay gets its stage together with the page that its cards open.
    showFinance: false,
    technicianBalances: null,
    memberName: (uid) => business.ekip[uid]?.ad ?? '',
    customerName: (id) => customerNameById(customers, id),
  };
}
