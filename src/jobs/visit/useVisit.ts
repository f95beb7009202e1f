import { of } from 'rxjs';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { watchContract } from '#/data/contractQueries';
import { watchJob } from '#/data/jobQueries';
import { watchQuote } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import type { Visit } from '#/jobs/visit/visitSteps';
import type { AppointmentRecord } from '#/model/appointment';
import { contractIdFromVisitId } from '#/model/contract';
import { type CustomerRecord, findCustomerById } from '#/model/customer';
import { computeUserRights } from '#/model/rights';

export interface VisitOnPage extends Visit {
  customer: CustomerRecord | undefined;
}

/** The appointment with the records that it names; each is there once it has been read. */
export function useVisit(appointment: AppointmentRecord): VisitOnPage {
  const { repository, customers } = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const { isId, musteriId } = appointment;
  const quoteId = business.isletme ? appointment.teklifId : null;
  const { value: job } = useWatch(() => (isId ? watchJob(repository, isId) : of(null)), [repository, isId]);
  const { value: quote } = useWatch(
    () => (quoteId ? watchQuote(repository, quoteId) : of(null)),
    [repository, quoteId],
  );
  const contractId = computeUserRights(person, business).seesJobs
    ? contractIdFromVisitId(appointment.id)
    : null;
  const { value: contract } = useWatch(
    () => (contractId ? watchContract(repository, contractId) : of(null)),
    [repository, contractId],
  );
  const customer = findCustomerById(useLive(customers) ?? [], musteriId);
  return {
    appointment,
    customer,
    job: job ?? undefined,
    quote: quote ?? undefined,
    contract: contract ?? undefined,
    person,
    business,
  };
}
