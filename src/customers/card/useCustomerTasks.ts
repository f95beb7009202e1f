import { useRights } from '#/account/appState';
import { pushScreen } from '#/kit/pages/pageStack';
import type { Icon } from '#/kit/views/icon';
import type { CustomerRecord } from '#/model/customer';
import { quoteEditorPage } from '#/quotes/pages';
import IconQuote from '~icons/ic/outline-request-quote';

export interface CustomerTask {
  label: string;
  icon: Icon;
  onPressed: () => void;
}

/** The work that begins on a customer's page, as far as this person may begin it. */
export function useCustomerTasks(customer: CustomerRecord): CustomerTask[] {
  const { canSell } = useRights();
  const tasks: CustomerTask[] = [];
  if (canSell) {
    tasks.push({
      label: 'Teklif ver',
      icon: IconQuote,
      onPressed: () => pushScreen(quoteEditorPage, { customer }),
    });
  }
  return tasks;
}
