/*
 * Adds up a member's account from sums that are asked for side by side: three of his ledger, and
 * three more of jobs and older payments if he has a sign-in. One failed or late sum makes the
 * whole result undefined, so no half total gets out. `loadSettledBalance` first waits for pending
 * writes, as the sums would otherwise miss them.
 */
import { within } from '#/data/cloudFailure';
import { sumOfJobEarnings, sumOfStaffTransactions, sumOfTechnicianPayments } from '#/data/payrollQueries';
import { waitForPendingWrites } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import type { EarningsSummary } from '#/model/earnings';
import { hasSignInAccount } from '#/model/staffMovement';

/** A member's whole history, added up by the server. Undefined without a connection. */
export async function loadStaffBalanceTotals(
  repository: DataRepository,
  uid: string,
): Promise<EarningsSummary | undefined> {
  const ledger = (['hak', 'odeme', 'avans'] as const).map((direction) =>
    sumOfStaffTransactions(repository, uid, direction),
  );
  const work = hasSignInAccount(uid)
    ? [
        sumOfJobEarnings(repository, uid),
        sumOfTechnicianPayments(repository, uid, 'odeme'),
        sumOfTechnicianPayments(repository, uid, 'avans'),
      ]
    : [];
  try {
    const sums = await within(12, Promise.all([...ledger, ...work]));
    // The names follow the order of ledger, then work. Without a sign-in the last three are absent
    // and count as 0.
    const [entitlements = 0, paid = 0, advances = 0, jobs = 0, paidBefore = 0, advancedBefore = 0] = sums;
    // Ledger sums are subtracted: -500 there and 200 in older payments give 700 paid.
    return {
      jobs,
      entitlements,
      paid: paidBefore - paid,
      advances: advancedBefore - advances,
      jobsWithoutEarning: 0,
    };
  } catch (error) {
    console.error('Cari toplamı okunamadı: ', error);
    return undefined;
  }
}

/** `loadStaffBalanceTotals`, once the server has this phone's latest entries. */
export async function loadSettledBalance(repository: DataRepository, uid: string) {
  await waitForPendingWrites();
  return loadStaffBalanceTotals(repository, uid);
}
