import { addDays, startOfDay, startOfMonth, startOfWeek } from '#/kit/text/calendar';
import { formatMonthName } from '#/kit/text/dates';

export const dashboardPeriods = [
  { key: 'bugun', label: 'Bugün' },
  { key: 'hafta', label: 'Bu hafta' },
  { key: 'ay', label: 'Bu ay' },
] as const;
export type DashboardPeriod = (typeof dashboardPeriods)[number]['key'];

/** The days that the figures are about. A week may have begun in the month before. */
export function dateFrame(now: Date) {
  const month = startOfMonth(now);
  const week = startOfWeek(now);
  return {
    today: startOfDay(now),
    tomorrow: addDays(now, 1),
    month,
    week,
    earliest: new Date(Math.min(week.getTime(), month.getTime())),
  };
}
export type DateFrame = ReturnType<typeof dateFrame>;

export const periodStart = (period: DashboardPeriod, { today, week, month }: DateFrame) =>
  ({ bugun: today, hafta: week, ay: month })[period];

export const periodText = (period: DashboardPeriod, { month }: DateFrame) =>
  period === 'ay' ? formatMonthName(month) : dashboardPeriods.find(({ key }) => key === period)!.label;
