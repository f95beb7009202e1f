import { addDays, daysBetween, isSameDay } from '#/kit/text/calendar';

/** By the days from today. */
export const paymentDayPresets = [
  { key: 1, label: 'Yarın' },
  { key: 3, label: '3 gün sonra' },
  { key: 7, label: '1 hafta sonra' },
];

export const presetOfDay = (day: Date | null, today: Date) =>
  day && paymentDayPresets.find(({ key }) => isSameDay(day, addDays(today, key)));

/** The calendar opens on the chosen day, on tomorrow when there is none or it can't be chosen. */
export function initialPaymentDay(day: Date | null, today: Date): Date {
  const ahead = day ? daysBetween(day, today) : -1;
  return day && ahead >= 0 && ahead <= 365 ? day : addDays(today, 1);
}
