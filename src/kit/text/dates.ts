import { clockOf, daysBetween, isSameDay } from '#/kit/text/calendar';

const months = [
  'Ocak',
  'Şubat',
  'Mart',
  'Nisan',
  'Mayıs',
  'Haziran',
  'Temmuz',
  'Ağustos',
  'Eylül',
  'Ekim',
  'Kasım',
  'Aralık',
];
const weekdays = ['Pazartesi', 'Salı', 'Çarşamba', 'Perşembe', 'Cuma', 'Cumartesi', 'Pazar'];
const shortWeekdays = ['Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt', 'Paz'];

const twoDigits = (value: number) => String(value).padStart(2, '0');

/**
 * Writes a date by a pattern of d, dd, MM, MMM, MMMM, y, EEE, EEEE, HH, mm and ss, such as "d MMMM EEEE". Lists of
 * thousands of rows are written with it: `format` of date-fns takes ten times as long in a fixed time zone.
 */
export function formatDate(date: Date, pattern: string): string {
  const clock = clockOf(date);
  return pattern.replace(/d+|M+|y+|E+|H+|m+|s+/g, (token) => {
    switch (token) {
      case 'd':
        return String(clock.day);
      case 'dd':
        return twoDigits(clock.day);
      case 'MM':
        return twoDigits(clock.month);
      case 'MMM':
        return months[clock.month - 1]!.slice(0, 3);
      case 'MMMM':
        return months[clock.month - 1]!;
      case 'EEE':
        return shortWeekdays[clock.weekday - 1]!;
      case 'EEEE':
        return weekdays[clock.weekday - 1]!;
      case 'HH':
        return twoDigits(clock.hour);
      case 'mm':
        return twoDigits(clock.minute);
      case 'ss':
        return twoDigits(date.getUTCSeconds());
      default:
        return String(clock.year);
    }
  });
}

/** 05.03.2025 */
export const formatDateDdMmYyyy = (date: Date) => formatDate(date, 'dd.MM.yyyy');
/** 5 Mart 2025 */
export const formatDateLong = (date: Date) => formatDate(date, 'd MMMM y');
/** 5 Mart */
export const formatDayMonth = (date: Date) => formatDate(date, 'd MMMM');
/** 5 Mart; with its year when that isn't the present one. */
export const formatDayNearNow = (date: Date, now: Date) =>
  clockOf(date).year === clockOf(now).year ? formatDayMonth(date) : formatDateLong(date);
/** 5 Mart 09:05, or 5 Mart 2025 09:05 */
export const formatDayTimeNearNow = (date: Date, now: Date) =>
  `${formatDayNearNow(date, now)} ${formatTimeHm(date)}`;
/** Mart 2025 */
export const formatMonthYear = (date: Date) => formatDate(date, 'MMMM y');
/** Mart */
export const formatMonthName = (date: Date) => formatDate(date, 'MMMM');
/** 5 Mart Çarşamba */
export const formatDayMonthWeekday = (date: Date) => formatDate(date, 'd MMMM EEEE');
/** 09:05 */
export const formatTimeHm = (date: Date) => formatDate(date, 'HH:mm');
/** 5 Mart 09:05 */
export const formatDayMonthTime = (date: Date) => formatDate(date, 'd MMMM HH:mm');
/** 09:05, or 5 Mart 09:05 when that isn't the day that is spoken of. */
export const formatTimeOfDay = (date: Date, day: Date) =>
  isSameDay(date, day) ? formatTimeHm(date) : formatDayMonthTime(date);
/** 05.03.2025 09:05 */
export const formatDateTime = (date: Date) => formatDate(date, 'dd.MM.yyyy HH:mm');
/** 5 Mart 2025 09:05 */
export const formatDateTimeLong = (date: Date) => formatDate(date, 'd MMMM y HH:mm');

/** 2025-03: groups records by month, and is stored for what repeats monthly. */
export const monthKey = (date: Date) => formatDate(date, 'y-MM');

/** "bugün", "yarın", "3 gün sonra", "2 gün geçti" */
export function relativeDayText(due: Date, now: Date): string {
  const days = daysBetween(due, now);
  if (days === 0) return 'bugün';
  if (days === 1) return 'yarın';
  return days < 0 ? `${-days} gün geçti` : `${days} gün sonra`;
}

/** "05.03"; with its year where one could take it for another: last year, or half a year ahead. */
export function shortDateNearNow(date: Date, now: Date): string {
  const days = daysBetween(date, now);
  const isNear = days < 0 ? clockOf(date).year === clockOf(now).year : days < 183;
  return formatDate(date, isNear ? 'dd.MM' : 'dd.MM.yyyy');
}

/** "Bugün · 5 Mart Çarşamba" */
export function formatDayRelative(date: Date, now: Date): string {
  const days = daysBetween(date, now);
  const day = formatDayMonthWeekday(date);
  if (days === 0) return `Bugün · ${day}`;
  return days === 1 ? `Yarın · ${day}` : day;
}

/** When something happened: "Dün 09:05", "Salı 09:05", "5 Mart 09:05" */
export function relativeDayAndTime(past: Date, now: Date): string {
  const days = daysBetween(now, past);
  if (days === 1) return `Dün ${formatTimeHm(past)}`;
  return formatDate(past, days >= 2 && days <= 6 ? 'EEEE HH:mm' : 'd MMMM HH:mm');
}

export function greetingForTime(now: Date): string {
  const { hour } = clockOf(now);
  if (hour < 5) return 'İyi geceler';
  if (hour < 11) return 'Günaydın';
  return hour > 17 ? 'İyi akşamlar' : 'İyi çalışmalar';
}
