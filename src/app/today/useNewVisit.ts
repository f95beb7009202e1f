import { useBusiness, useCurrentUser } from '#/account/appState';
import { pickCustomer } from '#/customers/choice/pickCustomer';
import { newVisitLabel } from '#/jobs/newVisitLabel';
import { appointmentEditorPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';

/** An appointment that begins with the question for whom; sales staff only arrange their meetings. */
export function useNewVisit() {
  const business = useBusiness();
  const person = useCurrentUser();
  const page = usePage();
  return {
    label: newVisitLabel({ person, business }),
    async start() {
      const customer = await pickCustomer();
      if (customer && page.isOpen()) void pushScreen(appointmentEditorPage, { customer });
    },
  };
}
