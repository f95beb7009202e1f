import { useBusiness, useRights } from '#/account/appState';
import { pickCustomer } from '#/customers/choice/pickCustomer';
import { appointmentEditorPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';

/** An appointment that begins with the question for whom; sales staff only arrange their meetings. */
export function useNewVisit() {
  const business = useBusiness();
  const { isOffice } = useRights();
  const page = usePage();
  return {
    label: !business.isletme || isOffice ? 'Randevu ver' : 'Görüşme ekle',
    async start() {
      const customer = await pickCustomer();
      if (customer && page.isOpen()) void pushScreen(appointmentEditorPage, { customer });
    },
  };
}
