import { addDays, atTime, clockOf, isSameDay } from '#/kit/text/calendar';
import { compareDates } from '#/kit/text/order';
import { matchesAnyKeyword } from '#/kit/text/phrases';
import type { JobRecord } from '#/model/job';
import type { Fields } from '#/model/writes';

type Job = Pick<JobRecord, 'id' | 'cihazId' | 'tarih' | 'islemler' | 'iptal'>;

/** What happened to a job: `before` is null for a new one, `after` for one that was cancelled or removed. */
export interface JobChange {
  deviceId: string;
  before: Job | null;
  after: Job | null;
  /** Work that this trade counts as maintenance, beside "bakım", "montaj" and "kurulum". */
  kinds: readonly string[];
}

export const isMaintenanceJobOf = (job: Job, { deviceId, kinds }: Pick<JobChange, 'deviceId' | 'kinds'>) =>
  !job.iptal && job.cihazId === deviceId && matchesAnyKeyword(job.islemler, kinds);

/** Whether the changed job may be the one that had set the device's last maintenance. */
export function lastMaintenanceFromOldJob(sonBakim: Date | null, change: JobChange): boolean {
  const { before, after } = change;
  if (!before || !sonBakim || !isMaintenanceJobOf(before, change)) return false;
  if (!isSameDay(before.tarih, sonBakim)) return false;
  if (!after || !isMaintenanceJobOf(after, change)) return true;
  if (after.tarih > sonBakim) return false;
  return after.id !== before.id || after.tarih < before.tarih;
}

/**
 * What a changed job changes on its device; null when nothing. `history` holds all jobs of the device, read only
 * when `lastMaintenanceFromOldJob` asks for them.
 */
export function newLastMaintenance(
  sonBakim: Date | null,
  change: JobChange,
  history: readonly Job[],
): Fields | null {
  const { before, after } = change;
  const counted = after && isMaintenanceJobOf(after, change) ? after : null;
  if (counted && (!sonBakim || counted.tarih > sonBakim)) return maintainedAt(counted.tarih);
  if (!lastMaintenanceFromOldJob(sonBakim, change)) return null;

  const others = history.filter(
    (job) => job.id !== before?.id && job.id !== after?.id && isMaintenanceJobOf(job, change),
  );
  const dates = [...others, ...(counted ? [counted] : [])].map((job) => job.tarih).sort(compareDates);
  const latest = dates.at(-1) ?? null;
  if (latest?.getTime() === sonBakim?.getTime()) return null;
  return latest && latest.getTime() === counted?.tarih.getTime()
    ? maintainedAt(latest)
    : { sonBakim: latest };
}

/** The device couldn't be read: only a new maintenance is sure to say something. */
export const maintenanceOfUnreadDevice = (change: JobChange): Fields | null =>
  change.after && isMaintenanceJobOf(change.after, change) ? maintainedAt(change.after.tarih) : null;

/** A reminder that was put off has done its work. */
export const maintainedAt = (sonBakim: Date): Fields => ({ sonBakim, bekletBitis: null });

/** A planned visit puts the reminder off until the day after it. */
export function remindedAfter(visit: Date): Date {
  const { hour, minute } = clockOf(visit);
  return atTime(addDays(visit, 1), hour, minute);
}
