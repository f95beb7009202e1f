import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { customerActivityFields } from '#/model/customer';
import { type CustomerDeviceRecord, device } from '#/model/device';
import type { Fields } from '#/model/writes';

/** `edits` is what changed on a device that is there already. */
export function writeCustomerDevice(
  repository: DataRepository,
  saved: CustomerDeviceRecord,
  edits: Fields | undefined,
  now: Date,
): void {
  const path = repository.path('cihazlar', saved.id);
  trackPendingWrite(
    [
      edits ? { path, update: edits } : { path, set: device.whole(saved) },
      { path: repository.path('musteriler', saved.musteriId), update: customerActivityFields(now) },
    ],
    'Cihaz',
  );
}

export const deleteCustomerDevice = (repository: DataRepository, deviceId: string) =>
  trackPendingWrite([{ path: repository.path('cihazlar', deviceId), delete: true }], 'Cihazın silinmesi');
