import type { Write } from '#/model/writes';
import type { Backup } from '#cloud/functions/backup/backupFile';
import type { Cloud } from '#cloud/functions/cloud';
import { write } from '#cloud/functions/outcome';

/** The documents of everybody in an account: "users/<uid>". */
export const peopleOf = ({ belgeler }: Backup) =>
  Object.keys(belgeler).filter((path) => /^users\/[^/]+$/.test(path));

/** The list of backups tells who is gone, and staff go and return with their business. */
export async function markDeleted(people: readonly string[], silindi: boolean, cloud: Cloud): Promise<void> {
  const entries = await Promise.all(
    people.map((path) => cloud.database.doc(path.replace('users/', 'yedekDizin/')).get()),
  );
  const writes = entries
    .filter((one) => one.exists)
    .map(({ ref }): Write => ({ path: ref.path, update: { silindi } }));
  await write(cloud, writes);
}
