/*
 * Words for how near or how late a maintenance, a warranty or a payment is. The text functions
 * give an empty string when there is no date, and the detail functions join the parts with dots
 * and leave the empty ones out.
 */
import { clockOf, daysBetween } from '#/kit/text/calendar';
import { formatDateLong, formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type CustomerDeviceRecord, deviceLine, nextMaintenanceDate } from '#/model/device';
import { type JobRecord, jobBalanceDue, jobWorkSummary, warrantyEndDate } from '#/model/job';
import { paymentDueLabel } from '#/model/receivables';

/**
 * One ending for each month from January on, fitted to the sound of its Turkish name: "Ağustos'ta"
 * but "Eylül'de".
 */
const locativeEndings = ['ta', 'ta', 'ta', 'da', 'ta', 'da', 'da', 'ta', 'de', 'de', 'da', 'ta'];

/** "12 Eylül'de"; in another year "12 Eylül 2025 tarihinde" */
function dateWithLocativeSuffix(date: Date, today: Date): string {
  // Months count from 1 here, hence the minus one: August is 8 and takes the ending at index 7.
  const { year, month } = clockOf(date);
  return year === clockOf(today).year
    ? `${formatDayMonth(date)}'${locativeEndings[month - 1]}`
    : `${formatDateLong(date)} tarihinde`;
}

export function maintenanceDueText(device: CustomerDeviceRecord, today: Date): string {
  const due = nextMaintenanceDate(device);
  if (!due) return '';
  // Positive for a day still to come, negative for one that has passed. Yesterday has no wording
  // of its own and is written as a date.
  const days = daysBetween(due, today);
  if (days === 0) return 'bugün geldi';
  if (days === 1) return 'yarın gelecek';
  return `${dateWithLocativeSuffix(due, today)} ${days < 0 ? 'geldi' : 'gelecek'}`;
}

export function warrantyStatusText(job: JobRecord, today: Date): string {
  const end = warrantyEndDate(job);
  if (!end) return '';
  // On the last day itself the warranty is still running; it has ended from the day after.
  const days = daysBetween(end, today);
  if (days === 0) return 'garanti bugün bitiyor';
  return days < 0
    ? `garanti ${formatDateLong(end)} tarihinde bitti`
    : `garanti bitişi ${formatDayMonth(end)} (${days} gün kaldı)`;
}

export const maintenanceDueDetail = (device: CustomerDeviceRecord, today: Date) =>
  joinNonBlankWithDot([deviceLine(device), maintenanceDueText(device, today)]);

export const warrantyEndingDetail = (job: JobRecord, today: Date) =>
  joinNonBlankWithDot([jobWorkSummary(job), job.cihazBaslik, warrantyStatusText(job, today)]);

export const paymentDueDetail = (job: JobRecord, today: Date) =>
  joinNonBlankWithDot([
    `Kalan ${formatLira(jobBalanceDue(job))}`,
    jobWorkSummary(job),
    job.odemeGunu ? paymentDueLabel(job.odemeGunu, today) : '',
  ]);
