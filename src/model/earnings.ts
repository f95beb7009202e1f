import type { AppointmentRecord } from '#/model/appointment';
import type { TechnicianPaymentRecord } from '#/model/olderPayments';
import { type StaffMovementRecord, staffMovementDirection } from '#/model/staffMovement';

export interface EarningsSummary {
  /** Earned job by job. */
  jobs: number;
  /** Salaries, commissions and the like. */
  entitlements: number;
  paid: number;
  advances: number;
  /** Finished jobs for which nobody has written an earning yet. */
  jobsWithoutEarning: number;
}

const noEarnings: EarningsSummary = {
  jobs: 0,
  entitlements: 0,
  paid: 0,
  advances: 0,
  jobsWithoutEarning: 0,
};

/** What the business still owes him; below 0 he has been paid too much. */
export const earningsBalance = ({ jobs, entitlements, paid, advances }: EarningsSummary) =>
  jobs + entitlements - paid - advances;

/** Surveys and meetings earn nothing … */
export const earnsByJob = ({ tur }: Pick<AppointmentRecord, 'tur'>) => tur === 'is';
/** Written as `hakedisKalem` of a job that was free for the technician too; a plain 0 is a job that nobody has written yet. */
export const noEarning = 'Hak ediş yok';
export const earnsNothing = ({ hakedis, hakedisKalem }: AppointmentRecord) =>
  hakedis === 0 && hakedisKalem === noEarning;
/**
 * … and a job that was paid on its own, or earns nothing, is settled. Changes together with `sumOfJobEarnings`, which
 * asks the server.
 */
export const countsForEarnings = (one: AppointmentRecord) =>
  one.durum === 'tamam' && earnsByJob(one) && one.hakedisOdeme === null && !earnsNothing(one);

/** All three lists hold the records of one technician only. Cancelled ledger entries weigh 0 by themselves. */
export function technicianBalanceSummary(
  payments: readonly TechnicianPaymentRecord[],
  entries: readonly StaffMovementRecord[],
  appointments: readonly AppointmentRecord[],
): EarningsSummary {
  const summary = { ...noEarnings };
  for (const { tur, etki } of entries) {
    const direction = staffMovementDirection(tur);
    if (direction === 'hak') summary.entitlements += etki;
    else summary[direction === 'avans' ? 'advances' : 'paid'] -= etki;
  }
  for (const { hakedis } of appointments.filter(countsForEarnings)) {
    if (hakedis < 1) summary.jobsWithoutEarning++;
    else summary.jobs += hakedis;
  }
  for (const { iptal, tur, tutar } of payments) {
    if (!iptal) summary[tur === 'avans' ? 'advances' : 'paid'] += tutar;
  }
  return summary;
}
