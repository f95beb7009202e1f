import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { pickCustomer } from '#/customers/choice/pickCustomer';
import { newVisitLabel } from '#/jobs/newVisitLabel';
import { giveAppointment } from '#/jobs/pages';
import { usePage } from '#/kit/pages/usePage';

/** An appointment that begins with the question for whom; sales staff only arrange their meetings. */
export function useNewVisit() {
  const session = useAppState();
  const business = useBusiness();
  const person = useCurrentUser();
  const page = usePage();
  return {
    label: newVisitLabel({ person, business }),
    async start() {
      const customer = await pickCustomer();
      if (customer && page.isOpen()) await giveAppointment(session, { customer });
    },
  };
}
