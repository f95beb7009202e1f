import { loadAppointmentsOfCustomer } from '#/data/appointmentQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { type CustomerRecord, customer, customerArchiveFields } from '#/model/customer';
import type { Fields } from '#/model/writes';

const label = 'Müşteri';

export const createCustomer = (repository: DataRepository, created: CustomerRecord) =>
  trackPendingWrite(
    [{ path: repository.path('musteriler', created.id), set: customer.whole(created) }],
    label,
  );

export const updateCustomer = (repository: DataRepository, customerId: string, update: Fields) =>
  trackPendingWrite([{ path: repository.path('musteriler', customerId), update }], label);

export const setCustomerArchived = (repository: DataRepository, customerId: string, archive: boolean) =>
  updateCustomer(repository, customerId, customerArchiveFields(archive, repository.actorName));

/** A sales meeting that goes to somebody else takes the customer along. */
export function assignCustomerSalesperson(
  repository: DataRepository,
  customerId: string,
  satisciUid: string,
) {
  updateCustomer(repository, customerId, { satisciUid });
  void moveCustomerAppointmentsToSalesperson(repository, customerId, satisciUid);
}

/** Sales staff see the visits that carry their uid. */
export const moveCustomerAppointmentsToSalesperson = (
  repository: DataRepository,
  customerId: string,
  satisciUid: string,
) =>
  moveAppointments(repository, customerId, satisciUid).catch((error) => {
    console.error('Randevular yeni satışçıya geçmedi: ', error);
    showSnackMessage(
      'Müşteri yeni satışçıya geçti ama randevuları geçmedi. İnternete bağlanınca satışçıyı yeniden kaydet.',
    );
  });

/** Fails without a connection: the phone may know only some. */
async function moveAppointments(
  repository: DataRepository,
  customerId: string,
  satisciUid: string,
): Promise<void> {
  const appointments = await loadAppointmentsOfCustomer(repository, customerId, 'server');
  if (appointments.length === 0) return;
  trackPendingWrite(
    appointments.map(({ id }) => ({ path: repository.path('randevular', id), update: { satisciUid } })),
    label,
  );
}
