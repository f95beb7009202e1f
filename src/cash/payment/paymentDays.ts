import { addDays, daysBetween, isSameDay } from '#/kit/text/calendar';

export const paymentDayPresets = [
  { label: 'Yarın', days: 1 },
  { label: '3 gün sonra', days: 3 },
  { label: '1 hafta sonra', days: 7 },
] as const;

export const presetOfDay = (day: Date | null, today: Date) =>
  day && paymentDayPresets.find(({ days }) => isSameDay(day, addDays(today, days)));

/** The calendar opens on the chosen day, on tomorrow when there is none or it can't be chosen. */
export function initialPaymentDay(day: Date | null, today: Date): Date {
  const ahead = day ? daysBetween(day, today) : -1;
  return day && ahead >= 0 && ahead <= 365 ? day : addDays(today, 1);
}
