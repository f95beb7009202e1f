import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { type FinishedJob, finishedJobWrites } from '#/jobs/record/finishedJobWrites';
import { lastMaintenanceWrites } from '#/jobs/record/lastMaintenanceWrites';
import type { JobChange } from '#/model/deviceMaintenance';

/** Saves a job, new or changed, with the money that the customer pays for it now. */
export function finishJobWithPayment(repository: DataRepository, finished: FinishedJob): void {
  const { job, before = null } = finished;
  const refusal = before
    ? undefined
    : 'müşteri silinmiş, randevusu iptal edilmiş, iş başka bir telefondan yazılmış ya da yetkin kalmamış olabilir';
  trackPendingWrite(finishedJobWrites(finished, { repository, newId, now: new Date() }), 'İş', refusal);

  const sameDevice = before?.cihazId === job.cihazId;
  if (job.cihazId) {
    const change = { deviceId: job.cihazId, before: sameDevice ? before : null, after: job };
    void followOnDevice(repository, change, 'Cihazın son bakımı');
  }
  if (before?.cihazId && !sameDevice) {
    const change = { deviceId: before.cihazId, before, after: null };
    void followOnDevice(repository, change, 'Eski cihazın son bakımı');
  }
}

/** Apart from the job: a device that is gone must not hold up what the customer owes. */
async function followOnDevice(repository: DataRepository, change: Omit<JobChange, 'kinds'>, label: string) {
  try {
    const writes = await lastMaintenanceWrites(repository, change);
    if (writes.length > 0) trackPendingWrite(writes, label);
  } catch (error) {
    console.error(`${label} yazılamadı: `, error);
  }
}
