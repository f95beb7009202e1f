import type { WholeList } from '#/data/watchWholeList';
import type { AppointmentRecord } from '#/model/appointment';
import { type EarningsSummary, earningsBalance, technicianBalanceSummary } from '#/model/earnings';
import type { TechnicianPaymentRecord } from '#/model/olderPayments';
import type { StaffMovementRecord } from '#/model/staffMovement';

/** All that a member's balance is made of, each list newest first. */
export interface StaffRecords {
  entries: readonly StaffMovementRecord[];
  /** His finished visits. */
  jobs: readonly AppointmentRecord[];
  /** Payments of former versions. */
  payments: readonly TechnicianPaymentRecord[];
  /** A list was cut off: nothing is missing since this day, and only the server knows the balance. */
  listedSince: Date | undefined;
}

export const localSummary = ({ payments, entries, jobs }: StaffRecords): EarningsSummary =>
  technicianBalanceSummary(payments, entries, jobs);

/** Changes with whatever changes the balance. */
export function balanceDataSignature(records: StaffRecords): string {
  const { entries, jobs, payments } = records;
  const newest = [entries[0]?.id, jobs[0]?.id, payments[0]?.id];
  return [
    entries.length + jobs.length + payments.length,
    earningsBalance(localSummary(records)),
    ...newest,
  ].join('/');
}

/**
 * Visits that earn nothing aren't his business when he isn't paid by the job: nobody will write an earning for
 * them. What he once earned by the job stays in his account, whatever his duties are today.
 */
export const earningJobs = (jobs: readonly AppointmentRecord[], isPaidByJob: boolean) =>
  isPaidByJob ? jobs : jobs.filter(({ hakedis }) => hakedis >= 1);

interface Listed<T> {
  list: WholeList<T> | undefined;
  /** As many as were asked for; undefined when all were. */
  most: number | undefined;
  dayOf: (record: T) => Date;
}

/** A full list reaches back to its last record; of one that isn't all here only the server knows the sum. */
export function listedSince<T>({ list, most, dayOf }: Listed<T>): Date | undefined {
  if (!list?.isComplete) return new Date();
  return list.records.length === most ? dayOf(list.records.at(-1)!) : undefined;
}

/** Together the lists are complete since the latest of their days. */
export function latestDay(...days: (Date | undefined)[]): Date | undefined {
  const known = days.filter((day) => day !== undefined);
  return known.length > 0 ? new Date(Math.max(...known.map((day) => day.getTime()))) : undefined;
}
