import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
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
