import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { deleteCustomersOnServer } from '#/customers/deleteCustomers';
import { cloudFailure } from '#/data/cloudFailure';
import { commitCounted, waitForPendingWrites } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { groupsOf } from '#/kit/groupsOf';
import type { Write } from '#/model/writes';
import { checkServerReachable } from '#/reports/import/checkServerReachable';
import type { CustomerImportProgress } from '#/reports/import/customers/writeCustomerImport';

const debtsAtOnce = 400;

/**
 * Takes back the opening debts, then the customers. Whoever has records by now stays, and so does a debt that was paid
 * on. Gives how many customers stayed; undefined when the person may not delete. `latest` tells how far the import has
 * come by then.
 */
export async function undoCustomerImport(
  latest: () => CustomerImportProgress,
  repository: DataRepository,
): Promise<number | undefined> {
  if (refuseDeleteUnlessOwner(repository)) return undefined;
  await checkServerReachable(repository);
  await waitForPendingWrites();
  const { customerIds, debtIds, sent, state } = latest();
  // They would arrive after everybody else has been taken back.
  if (state === 'stalled' && customerIds.length < sent) throw new Error('customers still wait on the phone');
  for (const ids of groupsOf(debtIds, debtsAtOnce)) {
    await deleteDebts(ids.map((id) => ({ path: repository.path('isler', id), delete: true })));
  }
  if (customerIds.length === 0) return 0;
  return (await deleteCustomersOnServer(repository, customerIds))?.keptIds.length;
}

/** One that may not be deleted any more refuses the whole group. */
export async function deleteDebts(deletions: readonly Write[], commit = commitCounted): Promise<void> {
  try {
    await commit(deletions);
  } catch (error) {
    if (cloudFailure(error)?.code !== 'permission-denied') throw error;
    for (const deletion of deletions) await commit([deletion]).catch(() => {});
  }
}
