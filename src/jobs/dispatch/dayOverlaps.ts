import { plannedJobEnd } from '#/jobs/editor/appointmentTimes';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, countsAsWork, isAppointmentOpen } from '#/model/appointmentState';

/**
 * The jobs of one technician that begin before an earlier one is over, by id, with that earlier job. What is
 * done stands in nobody's way.
 */
export function findDayOverlaps(jobs: readonly AppointmentRecord[]): Map<string, AppointmentRecord> {
  const open = jobs
    .filter((one) => countsAsWork(one) && isAppointmentOpen(one) && !one.kapanis)
    .sort(compareAppointmentsByTime);
  const overlaps = new Map<string, AppointmentRecord>();
  open.forEach((job, index) => {
    // A long job may still go on behind a short one that is over.
    const running = open.slice(0, index).findLast((one) => plannedJobEnd(one.zaman, one.sure) > job.zaman);
    if (running) overlaps.set(job.id, running);
  });
  return overlaps;
}

/** Both sides of each overlap. */
export const overlappingJobIds = (overlaps: ReadonlyMap<string, AppointmentRecord>): Set<string> =>
  new Set([...overlaps].flatMap(([id, earlier]) => [id, earlier.id]));
