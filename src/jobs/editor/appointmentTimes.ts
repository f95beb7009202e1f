import { grace } from '#/jobs/lateness';
import { addDays, atTime, clockOf, daysBetween, isSameDay, startOfDay } from '#/kit/text/calendar';
import { formatDate, formatTimeHm } from '#/kit/text/dates';
import { formatDurationMinutes } from '#/kit/text/durations';
import type { AppointmentRecord } from '#/model/appointment';
import { underwaySince } from '#/model/appointmentState';

const minute = 60_000;

/** Offered as chips; any other day and time has its picker. */
export const workingHours = [8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19];
export const durations = [30, 60, 90, 120, 180, 240];
export const quickDays = (today: Date) =>
  Array.from({ length: 8 }, (_, days) => addDays(startOfDay(today), days));

/** "Bugün", "Yarın", "Cum 2" */
export function dayWord(day: Date, today: Date): string {
  const days = daysBetween(day, today);
  if (days === 0) return 'Bugün';
  return days === 1 ? 'Yarın' : formatDate(day, 'EEE d');
}

export const hourLabel = (hour: number) => `${String(hour).padStart(2, '0')}:00`;

/** A visit without a planned duration takes an hour. */
export const plannedMinutes = (minutes: number) => (minutes < 1 ? 60 : minutes);
export const plannedJobEnd = (start: Date, minutes: number) =>
  new Date(start.getTime() + plannedMinutes(minutes) * minute);

type Planned = Pick<
  AppointmentRecord,
  'zaman' | 'sure' | 'atananUid' | 'tur' | 'durum' | 'baslama' | 'yolaCikis'
>;

/**
 * When a visit keeps somebody busy: also from when he set out or began, where that is quite another time than planned.
 * What he has begun today doesn't wait for its hour any more.
 */
function busyTimes<T extends Planned>(one: T): T[] {
  const since = underwaySince(one);
  if (!since || Math.abs(since.getTime() - one.zaman.getTime()) <= grace) return [one];
  const begun = { ...one, zaman: since };
  return one.durum === 'basladi' && isSameDay(since, one.zaman) ? [begun] : [one, begun];
}

export interface Slot {
  start: Date;
  minutes: number;
  assigneeUid: string | null;
  /** In a team only the person's own work stands in his way; who works alone can't be at two places. */
  onlyOwnWork: boolean;
}

/** The first of the visits that would overlap; one may begin when the other ends. */
export function findClashingAppointment<T extends Planned>(
  visits: readonly T[],
  { start, minutes, assigneeUid, onlyOwnWork }: Slot,
): T | undefined {
  if (onlyOwnWork && !assigneeUid) return undefined;
  const end = plannedJobEnd(start, minutes);
  const busy = onlyOwnWork ? visits.flatMap(busyTimes) : visits;
  return busy.find((one) => {
    const concerned =
      one.atananUid === assigneeUid || (!onlyOwnWork && (assigneeUid === null || one.atananUid === null));
    return concerned && one.zaman < end && start < plannedJobEnd(one.zaman, one.sure);
  });
}

interface FreeHourQuestion {
  day: Date;
  minutes: number;
  assigneeUid: string | null;
  now: Date;
}

export const firstFreeHour = (
  visits: readonly Planned[],
  { day, now, minutes, assigneeUid }: FreeHourQuestion,
): number | undefined =>
  workingHours.find((hour) => {
    const start = atTime(day, hour);
    return (
      start >= now && !findClashingAppointment(visits, { start, minutes, assigneeUid, onlyOwnWork: true })
    );
  });

/** Somebody is stuck in a lift: whoever goes leaves his other work, also at night. After 23:00 no full hour is left. */
export function proposedHour(
  visits: readonly Planned[],
  question: FreeHourQuestion,
  priority: AppointmentRecord['oncelik'],
): number | undefined {
  const { day, now } = question;
  if (priority !== 'acil' || !isSameDay(day, now)) return firstFreeHour(visits, question);
  const { hour } = clockOf(now);
  return hour < 23 ? hour + 1 : undefined;
}

/** "Bu saatte başka iş var: 09:30 Ayşe Demir · Hasan Çelik (1,5 sa)" */
export function clashText(other: AppointmentRecord, isTeam: boolean): string {
  const who = isTeam && other.atananAd ? ` · ${other.atananAd}` : '';
  return `${shortClashText(other)}${who} (${formatDurationMinutes(plannedMinutes(other.sure))})`;
}
export const shortClashText = ({ zaman, musteriAd }: AppointmentRecord) =>
  `Bu saatte başka iş var: ${formatTimeHm(zaman)} ${musteriAd || 'Müşteri'}`;

/** What else stands in the way of a technician on that day. */
export function findScheduleConflict(
  visits: readonly AppointmentRecord[],
  uid: string,
  { start, minutes }: Pick<Slot, 'start' | 'minutes'>,
) {
  const work = visits.filter(
    (one) => one.atananUid === uid && one.tur !== 'gorusme' && one.durum !== 'iptal',
  );
  const open = work.filter((one) => !one.kapanis && one.durum !== 'tamam');
  return {
    count: work.filter((one) => busyTimes(one).some(({ zaman }) => isSameDay(zaman, start))).length,
    clash: findClashingAppointment(open, { start, minutes, assigneeUid: uid, onlyOwnWork: true }),
  };
}
