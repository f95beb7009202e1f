import { CustomerPickerSheet } from '#/customers/choice/CustomerPickerSheet';
import { customerEditorPage } from '#/customers/pages';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import type { CustomerRecord } from '#/model/customer';

/** Asks which customer; one who isn't there yet can be entered on the way. Undefined when nobody was chosen. */
export async function pickCustomer(): Promise<CustomerRecord | undefined> {
  const choice = await openDialog(CustomerPickerSheet, {});
  if (!choice || !('newCustomer' in choice)) return choice;
  return pushScreen(customerEditorPage, { initialText: choice.newCustomer, pickMode: true });
}
