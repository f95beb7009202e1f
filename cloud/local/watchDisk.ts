import type { DocumentStore } from '#cloud/local/documents/types';
import { freeRoom } from '#cloud/local/freeRoom';
import { noteTrouble } from '#cloud/local/noteTrouble';

/** Some months of photos. */
const enough = 2e9;
const day = 24 * 3600_000;

/** Owners read it while there is still time: on a full disk nobody saves or signs in any more. */
export async function watchDisk(store: DocumentStore, dataDir: string) {
  const look = async () => {
    try {
      await noteTrouble(store, 'diskDoluyor', (await freeRoom(dataDir)) < enough);
    } catch (error) {
      console.error(`Whether the disk of ${dataDir} has room could not be noted:`, error);
    }
  };
  await look();
  const timer = setInterval(look, day);
  return { stop: () => clearInterval(timer) };
}
