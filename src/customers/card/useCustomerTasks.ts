import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { visitKindFor } from '#/customers/card/customerVisits';
import { giveAppointment } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import type { Icon } from '#/kit/views/icon';
import type { CustomerRecord } from '#/model/customer';
import { quoteEditorPage, retailSalePage } from '#/quotes/pages';
import IconEvent from '~icons/ic/outline-event';
import IconSale from '~icons/ic/outline-point-of-sale';
import IconQuote from '~icons/ic/outline-request-quote';

export interface CustomerTask {
  label: string;
  icon: Icon;
  onPressed: () => void;
}

/** The work that begins on a customer's page, as far as this person may begin it. */
export function useCustomerTasks(customer: CustomerRecord): CustomerTask[] {
  const session = useAppState();
  const business = useBusiness();
  const visitKind = visitKindFor(customer, useCurrentUser(), business);
  const { canSell } = useRights();
  const tasks: CustomerTask[] = [];
  if (visitKind) {
    tasks.push({
      label: visitKind === 'gorusme' ? 'Görüşme ekle' : 'Randevu ver',
      icon: IconEvent,
      onPressed: () => giveAppointment(session, { customer }),
    });
  }
  if (canSell) {
    tasks.push({
      label: 'Teklif ver',
      icon: IconQuote,
      onPressed: () => pushScreen(quoteEditorPage, { customer }),
    });
  }
  if (canSell && business.isletme) {
    tasks.push({
      label: 'Satış yap',
      icon: IconSale,
      onPressed: () => pushScreen(retailSalePage, { customer }),
    });
  }
  return tasks;
}
