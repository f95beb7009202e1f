import { removed, serverTime, type Write } from '#/model/writes';
import { businessRoots } from '#cloud/functions/daily';
import { write } from '#cloud/functions/outcome';
import { openServerDatabase, serverFieldValues } from '#cloud/local/documents/database';
import type { DocumentStore } from '#cloud/local/documents/types';

/**
 * Owners read since when something is wrong with the server. It is compared each time: a backup may bring back an old
 * value. After a power cut the machine's clock may be years behind, but never the server's time.
 */
export async function noteTrouble(
  store: DocumentStore,
  trouble: 'kopyasiz' | 'diskDoluyor',
  isThere: boolean,
): Promise<void> {
  const database = openServerDatabase(store);
  const writes: Write[] = [];
  for (const path of await businessRoots({ database })) {
    const isNoted = (await database.doc(path).get()).data()?.[trouble] !== undefined;
    if (isNoted !== isThere) writes.push({ path, update: { [trouble]: isThere ? serverTime : removed } });
  }
  if (writes.length > 0) await write({ database, fieldValues: serverFieldValues, now: new Date() }, writes);
}
