import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { deleteCustomersOnServer } from '#/customers/deleteCustomers';
import { waitForPendingWrites } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { checkServerReachable } from '#/reports/import/checkServerReachable';

/**
 * Takes back imported customers with their opening balances. Whoever has other records by now, or has paid, stays as he
 * is. Gives how many stayed; undefined when the person may not delete. `imported` is asked when nothing waits any more.
 */
export async function undoCustomerImport(
  imported: () => readonly string[],
  repository: DataRepository,
): Promise<number | undefined> {
  if (refuseDeleteUnlessOwner(repository)) return undefined;
  await checkServerReachable(repository);
  await waitForPendingWrites();
  const deleted = await deleteCustomersOnServer(repository, imported(), { withOpeningBalances: true });
  return deleted?.keptIds.length;
}
