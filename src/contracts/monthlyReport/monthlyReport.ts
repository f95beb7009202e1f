import { startOfMonth } from '#/kit/text/calendar';
import { formatMonthYear, monthKey } from '#/kit/text/dates';
import { fileSlug } from '#/kit/text/fileNames';
import { sumOf } from '#/kit/text/numbers';
import { compareByDateAscending } from '#/kit/text/order';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { customerLetter } from '#/model/customerMessages';
import { type JobRecord, jobTotal, serviceJobsOf } from '#/model/job';
import type { DoneWork } from '#/model/jobOfVisit';
import type { UserRecord } from '#/model/user';

/** This month and the eleven before it, the newest first. */
export const reportMonths = (now: Date) => Array.from({ length: 12 }, (_, back) => startOfMonth(now, -back));

/** The work that was done in a month, in its order. */
export const serviceJobsInMonth = (jobs: readonly DoneWork[], month: Date) =>
  serviceJobsOf(jobs)
    .filter(({ tarih }) => monthKey(tarih) === monthKey(month))
    .sort(compareByDateAscending);

export function reportSums(jobs: readonly JobRecord[]) {
  const total = sumOf(jobs, jobTotal);
  const paid = sumOf(jobs, (one) => one.odenen);
  return { total, paid, open: total - paid };
}

export const monthlyReportFileName = (month: Date, customer: CustomerRecord) =>
  `servis-raporu-${fileSlug(customerDisplayName(customer), 'musteri')}-${monthKey(month)}.pdf`;

export const monthlyReportMessage = (month: Date, customer: CustomerRecord, business: UserRecord) =>
  customerLetter(customer, business, `${formatMonthYear(month)} servis raporunuz ektedir.`);
