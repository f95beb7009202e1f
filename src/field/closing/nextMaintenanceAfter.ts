import { addMonths } from '#/kit/text/calendar';
import { type CustomerDeviceRecord, nextMaintenanceDate } from '#/model/device';
import { isMaintenanceJobOf } from '#/model/deviceMaintenance';
import type { JobRecord } from '#/model/job';

/** When the device is due again; the job that was just closed may not have reached its record yet. */
export const nextMaintenanceAfter = (
  job: JobRecord,
  device: CustomerDeviceRecord,
  kinds: readonly string[],
): Date | null => {
  if (device.bakimAy < 1) return null;
  return isMaintenanceJobOf(job, { deviceId: device.id, kinds })
    ? addMonths(job.tarih, device.bakimAy)
    : nextMaintenanceDate(device);
};
