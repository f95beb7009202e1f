import type { Write } from '#/model/writes';
import type { Cloud } from '#cloud/functions/cloud';
import { write } from '#cloud/functions/outcome';

/** "users/<uid>": everybody in an account has one. */
export const isPerson = (path: string) => /^users\/[^/]+$/.test(path);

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
