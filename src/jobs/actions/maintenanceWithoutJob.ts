import type { DataRepository } from '#/data/repository';
import { lastMaintenanceWrites } from '#/jobs/record/lastMaintenanceWrites';
import type { JobRecord } from '#/model/job';
import type { Write } from '#/model/writes';

/**
 * Without a job its device may have been looked after longer ago than it seems. The job is cancelled or deleted all
 * the same when that can't be worked out.
 */
export async function maintenanceWithoutJob(repository: DataRepository, job: JobRecord): Promise<Write[]> {
  if (!job.cihazId) return [];
  try {
    return await lastMaintenanceWrites(repository, { deviceId: job.cihazId, before: job, after: null });
  } catch (error) {
    console.error('Son bakım yeniden hesaplanamadı: ', error);
    return [];
  }
}
