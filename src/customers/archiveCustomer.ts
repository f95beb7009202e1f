import { setCustomerArchived } from '#/customers/customerWrites';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';

/**
 * Asks, then archives; false when the person decided against it. `records` names what the customer has ("2 iş
 * kaydı") when he was to be deleted and can't be.
 */
export async function offerCustomerArchive(
  repository: DataRepository,
  customer: CustomerRecord,
  records = '',
): Promise<boolean> {
  const name = customerDisplayName(customer);
  const whyNotDeleted = `${name} müşterisinin kayıtları var (${records}). Kayıtlar saklanır; müşteri silinmez, arşive alınır.`;
  const whatFollows =
    'Arşivdeki müşteri listelerde görünmez, aramada bulunur; kartından geri alırsın. Kayıtları ve alacağı yerinde kalır. ' +
    'Bakım sözleşmesi varsa ziyaretleri sürer; istemiyorsa önce onu sonlandır.';
  const agreed = await confirmAction({
    title: records ? 'Müşteri silinmez' : 'Arşive alınsın mı?',
    text: records ? `${whyNotDeleted}\n\n${whatFollows}` : whatFollows,
    yes: 'Arşive al',
    destructive: false,
  });
  if (!agreed) return false;
  setCustomerArchived(repository, customer.id, true);
  showSnackMessage(`${name} arşive alındı.`);
  return true;
}

export function takeCustomerFromArchive(repository: DataRepository, customer: CustomerRecord): void {
  setCustomerArchived(repository, customer.id, false);
  showSnackMessage(`${customerDisplayName(customer)} arşivden çıktı.`);
}
