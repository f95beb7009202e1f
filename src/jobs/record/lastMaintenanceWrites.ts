import { firstValueFrom } from 'rxjs';
import { loadJobsOfDevice } from '#/data/jobQueries';
import { watchOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { device } from '#/model/device';
import {
  type JobChange,
  lastMaintenanceFromOldJob,
  maintenanceOfUnreadDevice,
  newLastMaintenance,
} from '#/model/deviceMaintenance';
import { maintenanceWorkKindsFor } from '#/model/serviceCategories/lookups';
import type { Write } from '#/model/writes';

/** A device's last maintenance follows the jobs that were done on it, also when one is changed or cancelled. */
export async function lastMaintenanceWrites(
  repository: DataRepository,
  { deviceId, before, after }: Omit<JobChange, 'kinds'>,
): Promise<Write[]> {
  const path = repository.path('cihazlar', deviceId);
  // The phone's own copy will do, and is there at once.
  const found = await firstValueFrom(watchOne(path, device.read)).catch(() => undefined);
  if (found === null) return [];

  const trades = { chosen: repository.business.meslekler, professions: [] };
  const change = { deviceId, before, after, kinds: maintenanceWorkKindsFor(trades, found) };
  const update = found
    ? newLastMaintenance(
        found.sonBakim,
        change,
        lastMaintenanceFromOldJob(found.sonBakim, change) ? await loadJobsOfDevice(repository, deviceId) : [],
      )
    : maintenanceOfUnreadDevice(change);
  return update ? [{ path, update }] : [];
}
