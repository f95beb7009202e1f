import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { callFunction } from '#/data/cloudFunctions';
import { waitForPendingWrites } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';

interface Deleted {
  count: number;
  /** Those who have records by now, and so were kept. */
  keptIds: string[];
}

const mostAtOnce = 200;

/** The server deletes customers without records, together with their devices. */
export async function deleteCustomersOnServer(
  repository: DataRepository,
  customerIds: readonly string[],
  { withOpeningBalances = false } = {},
): Promise<Deleted | undefined> {
  if (refuseDeleteUnlessOwner(repository)) return undefined;
  // A job that was just saved for one of them may still be on its way.
  await waitForPendingWrites();
  const deleted: Deleted = { count: 0, keptIds: [] };
  for (let start = 0; start < customerIds.length; start += mostAtOnce) {
    const musteriIdler = customerIds.slice(start, start + mostAtOnce);
    const answer = await callFunction(
      'musteriSil',
      { musteriIdler, acilisBakiyesiyle: withOpeningBalances },
      { seconds: 300 },
    );
    deleted.count += answer.silinen;
    deleted.keptIds.push(...answer.belgeli.map(({ id }) => id));
  }
  return deleted;
}
