import type { DataRepository } from '#/data/repository';
import { earningsBalance } from '#/model/earnings';
import type { TeamMember } from '#/model/rights';
import { loadSettledBalance } from '#/payroll/balance/loadStaffBalanceTotals';

/** What each technician is owed, by his uid; null as long as it isn't known of one of them. */
export async function loadTechnicianBalances(
  repository: DataRepository,
  technicians: readonly TeamMember[],
): Promise<ReadonlyMap<string, { name: string; balance: number }> | null> {
  const balances = await Promise.all(
    technicians.map(async ({ uid, ad }) => {
      const totals = await loadSettledBalance(repository, uid);
      return totals && ([uid, { name: ad, balance: earningsBalance(totals) }] as const);
    }),
  );
  const known = balances.filter((one) => one !== undefined);
  return known.length > 0 && known.length === balances.length ? new Map(known) : null;
}
