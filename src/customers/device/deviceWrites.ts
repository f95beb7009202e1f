import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { customerActivityFields } from '#/model/customer';
import { type CustomerDeviceRecord, device } from '#/model/device';

export const writeCustomerDevice = (repository: DataRepository, saved: CustomerDeviceRecord, now: Date) =>
  trackPendingWrite(
    [
      { path: repository.path('cihazlar', saved.id), set: device.whole(saved) },
      { path: repository.path('musteriler', saved.musteriId), update: customerActivityFields(now) },
    ],
    'Cihaz',
  );

export const deleteCustomerDevice = (repository: DataRepository, deviceId: string) =>
  trackPendingWrite([{ path: repository.path('cihazlar', deviceId), delete: true }], 'Cihazın silinmesi');
