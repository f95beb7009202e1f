import { offerCustomerArchive } from '#/customers/archiveCustomer';
import { deleteCustomersOnServer } from '#/customers/deleteCustomers';
import { within } from '#/data/cloudFailure';
import { countCustomerRecords } from '#/data/customerQueries';
import { describeFailedStep } from '#/data/errorTexts';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { backToHome } from '#/kit/pages/pageStack';
import type { PageHandle } from '#/kit/pages/usePage';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';

/** "Müşteriyi sil": whoever has records is offered the archive instead. */
export async function deleteCustomerFromEditor(
  repository: DataRepository,
  customer: CustomerRecord,
  editor: PageHandle<CustomerRecord>,
): Promise<void> {
  let records: string;
  try {
    records = await within(15, countCustomerRecords(repository, customer.id));
  } catch (error) {
    console.error('Müşterinin kayıtları sayılamadı: ', error);
    return showSnackMessage('Müşteri silmek için internet gerekli.');
  }
  if (!editor.isOpen()) return;
  if (records) {
    const archived = await offerCustomerArchive(repository, customer, records);
    if (archived) editor.close();
    return;
  }

  const name = customerDisplayName(customer);
  const agreed = await confirmAction({
    title: 'Müşteri silinsin mi?',
    text: `${name} ve cihazları silinir; kaydı yok. Bu geri alınamaz.`,
  });
  if (!agreed || !editor.isOpen()) return;
  try {
    const deleted = await whileBusy('Siliniyor…', deleteCustomersOnServer(repository, [customer.id]));
    if (!deleted) return;
    if (deleted.keptIds.length > 0) {
      return showSnackMessage('Bu arada kaydı açılmış; müşteri silinmedi. Arşive alabilirsin.');
    }
    showSnackMessage(`${name} silindi.`);
    // What was typed for him needs no saving any more.
    editor.close();
    backToHome();
  } catch (error) {
    showSnackMessage(describeFailedStep(error, 'Silinemedi'));
  }
}
