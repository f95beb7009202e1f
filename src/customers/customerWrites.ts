import { loadAppointmentsOfCustomer } from '#/data/appointmentQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { type CustomerRecord, customer, customerArchiveFields } from '#/model/customer';

const label = 'Müşteri';

export const saveCustomer = (repository: DataRepository, saved: CustomerRecord) =>
  trackPendingWrite([{ path: repository.path('musteriler', saved.id), set: customer.whole(saved) }], label);

export const setCustomerArchived = (repository: DataRepository, customerId: string, archive: boolean) =>
  trackPendingWrite(
    [
      {
        path: repository.path('musteriler', customerId),
        update: customerArchiveFields(archive, repository.actorName),
      },
    ],
    label,
  );

/** Sales staff see the visits that carry their uid. Fails without a connection: the phone may know only some. */
export async function moveCustomerAppointmentsToSalesperson(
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
