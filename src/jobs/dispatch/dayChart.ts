import { plannedJobEnd } from '#/jobs/editor/appointmentTimes';
import { isNobodysWork, isWorkOf, type TechnicianOfDay } from '#/jobs/workOfDay';
import { atTime, clockOf, daysBetween } from '#/kit/text/calendar';
import { clamp } from '#/kit/text/clamp';
import { roundAwayFromZero } from '#/kit/text/numbers';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, runsSince } from '#/model/appointmentState';

const minute = 60_000;
/** A job begins at a quarter of an hour. */
const stepMinutes = 15;

/** The first columns of the chart hold the names. */
export const labelWidth = 176;
const leastChartWidth = 820;
/** A job is drawn at least this wide, with a gap: below it nothing could be read. */
const leastBlockWidth = 61;

export interface DayChartRow {
  /** Null for the row of work that no technician has. */
  uid: string | null;
  name: string;
  /** Nothing can be given to him. */
  hasLeft?: boolean;
  jobs: AppointmentRecord[];
}

/** Somebody who is no technician any more holds no open work. */
export function dayChartRows(technicians: readonly TechnicianOfDay[], jobs: readonly AppointmentRecord[]) {
  const rows: DayChartRow[] = technicians.map((technician) => ({
    uid: technician.uid,
    name: technician.ad,
    hasLeft: technician.durdu,
    jobs: jobs.filter((one) => isWorkOf(technician, one)),
  }));
  const unassigned = jobs.filter((one) => isNobodysWork(technicians, one));
  if (unassigned.length > 0) rows.push({ uid: null, name: 'Atanmamış', jobs: unassigned });
  return rows;
}

/** Finished work is as long as it took, from when it was planned. */
export function chartJobEnd(job: AppointmentRecord): Date {
  const { durum, baslama, kapanis, zaman, sure } = job;
  const took = baslama && kapanis ? kapanis.getTime() - runsSince(job).getTime() : 0;
  return durum === 'tamam' && took > 0 ? new Date(zaman.getTime() + took) : plannedJobEnd(zaman, sure);
}

/** Whole hours of the day; `end` itself isn't shown. */
interface HourWindow {
  first: number;
  end: number;
}

/** From the first job to the end of the last, at least eight hours, and up to now. */
export function chartHourWindow(jobs: readonly AppointmentRecord[], now: Date): HourWindow {
  let first = Math.min(...jobs.map((one) => clockOf(one.zaman).hour));
  let end = Math.max(...jobs.map(endHour));
  if (jobs.length === 0) [first, end] = [8, 19];
  const { hour } = clockOf(now);
  if (hour >= first) end = Math.max(end, hour + 1);
  end = clamp(end, first + 8, 24);
  return { first: Math.max(Math.min(first, end - 8), 0), end };
}

function endHour(job: AppointmentRecord): number {
  const end = chartJobEnd(job);
  const { hour, minute: minutes } = clockOf(end);
  return daysBetween(end, job.zaman) > 0 ? 24 : hour + Math.min(minutes, 1);
}

export interface ChartScale extends HourWindow {
  /** Of the whole chart, the names included. */
  width: number;
  pixelsPerMinute: number;
}

export function chartScale(window: HourWindow, offeredWidth: number): ChartScale {
  const width = Math.max(offeredWidth, leastChartWidth);
  const minutes = (window.end - window.first) * 60;
  return { ...window, width, pixelsPerMinute: (width - labelWidth) / minutes };
}

/** From the left edge of the hours. */
export function chartOffsetOfTime(time: Date, { first, pixelsPerMinute }: ChartScale): number {
  const clock = clockOf(time);
  return ((clock.hour - first) * 60 + clock.minute) * pixelsPerMinute;
}

/** A finger isn't exact: a job begins at a quarter of an hour, the last one before the chart ends. */
export function chartTimeAtOffset(
  offset: number,
  day: Date,
  { first, end, pixelsPerMinute }: ChartScale,
): Date {
  const steps = roundAwayFromZero((first * 60 + offset / pixelsPerMinute) / stepMinutes);
  const within = clamp(steps * stepMinutes, first * 60, end * 60 - stepMinutes);
  return atTime(day, Math.trunc(within / 60), within % 60);
}

/** Less than a step of the chart is no new hour. */
export const isLessThanStep = (way: number, { pixelsPerMinute }: ChartScale) =>
  Math.abs(way) < stepMinutes * pixelsPerMinute;

interface PlacedJob {
  job: AppointmentRecord;
  /** 0 is the topmost. */
  lane: number;
  left: number;
  width: number;
}

/** Jobs that would cover each other stand in lanes below one another. */
export function packChartLanes(jobs: readonly AppointmentRecord[], scale: ChartScale) {
  const leastTime = Math.ceil(leastBlockWidth / scale.pixelsPerMinute) * minute;
  const laneEnds: number[] = [];
  const placed = jobs.toSorted(compareAppointmentsByTime).map((job): PlacedJob => {
    const start = job.zaman.getTime();
    const end = chartJobEnd(job).getTime();
    const free = laneEnds.findIndex((laneEnd) => laneEnd <= start);
    const lane = free < 0 ? laneEnds.length : free;
    laneEnds[lane] = Math.max(end, start + leastTime);
    const width = ((end - start) / minute) * scale.pixelsPerMinute - 3;
    return {
      job,
      lane,
      left: chartOffsetOfTime(job.zaman, scale),
      width: Math.max(width, leastBlockWidth - 3),
    };
  });
  return { placed, laneCount: Math.max(laneEnds.length, 1) };
}
