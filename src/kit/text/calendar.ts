import { tzOffset } from '@date-fns/tz';

/**
 * The calendar of the business: days, months and hours are those of Turkey, whatever clock the phone or the
 * server keeps.
 */
const zone = 'Europe/Istanbul';
const minute = 60_000;
const day = 24 * 60 * minute;

/** Turkey has stayed at UTC+3 since the summer time of 2016 began; before, the rules have to be asked. */
const steadySince = Date.UTC(2016, 2, 27, 1);
const offsetAt = (time: number) => (time >= steadySince ? 180 : tzOffset(zone, new Date(time))) * minute;

interface Clock {
  year: number;
  /** 1 to 12. */
  month: number;
  day: number;
  hour: number;
  minute: number;
  /** 1 is Monday, 7 is Sunday. */
  weekday: number;
}

/** What calendar and clock show in Turkey at a moment. */
export function clockOf(date: Date): Clock {
  const time = date.getTime();
  const local = new Date(time + offsetAt(time));
  return {
    year: local.getUTCFullYear(),
    month: local.getUTCMonth() + 1,
    day: local.getUTCDate(),
    hour: local.getUTCHours(),
    minute: local.getUTCMinutes(),
    weekday: local.getUTCDay() || 7,
  };
}

/** The moment at which Turkey's clock shows this. Months and days may run over: month 13, day 0. */
export function momentAt(
  year: number,
  month: number,
  dayOfMonth = 1,
  hour = 0,
  minutes = 0,
  seconds = 0,
): Date {
  const local = Date.UTC(year, month - 1, dayOfMonth, hour, minutes, seconds);
  return new Date(local - offsetAt(local - 3 * 60 * minute));
}

const dayNumber = (date: Date) => {
  const time = date.getTime();
  return Math.floor((time + offsetAt(time)) / day);
};

export const startOfDay = (date: Date) => addDays(date, 0);

/** Midnight so many calendar days later. */
export function addDays(date: Date, days: number): Date {
  const clock = clockOf(date);
  return momentAt(clock.year, clock.month, clock.day + days);
}

/** Another time of the same day. */
export function atTime(date: Date, hour: number, minutes = 0, seconds = 0): Date {
  const clock = clockOf(date);
  return momentAt(clock.year, clock.month, clock.day, hour, minutes, seconds);
}

export const isSameDay = (a: Date, b: Date) => dayNumber(a) === dayNumber(b);

/** Calendar days from `earlier` to `later`; midnight makes a day, not 24 hours. */
export const daysBetween = (later: Date, earlier: Date) => dayNumber(later) - dayNumber(earlier);

export const startOfMonth = (date: Date, months = 0) => {
  const clock = clockOf(date);
  return momentAt(clock.year, clock.month + months);
};

export const startOfPreviousMonth = (now: Date) => startOfMonth(now, -1);

/** Monday, at midnight. */
export const startOfWeek = (date: Date) => addDays(date, 1 - clockOf(date).weekday);

export const daysInMonth = (date: Date) => daysBetween(startOfMonth(date, 1), startOfMonth(date));

/** The same day and minute, or the last day of a shorter month: 31 January + 1 is 28 February. */
export function addMonths(date: Date, months: number): Date {
  const { day: dayOfMonth, hour, minute: minutes } = clockOf(date);
  const target = startOfMonth(date, months);
  const { year, month } = clockOf(target);
  return momentAt(year, month, Math.min(dayOfMonth, daysInMonth(target)), hour, minutes);
}
