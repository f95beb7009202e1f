import type { Write } from '#/model/writes';
import { applyWrites } from '#cloud/functions/applyWrites';
import type { Cloud } from '#cloud/functions/cloud';
import type { Daily } from '#cloud/functions/daily';
import { Reader } from '#cloud/functions/reader';

const day = 24 * 3600_000;
const atOnce = 400;

/** What the server wrote down for itself and nobody needs any more. */
const books = [
  { collection: 'denemeler', time: 'son', days: 1 },
  { collection: 'gidenKutusu', time: 'zaman', days: 90 },
];

export const clearBooks: Daily = {
  name: 'defterTemizligi',
  at: '03:30',
  async run(cloud) {
    for (const { collection, time, days } of books) {
      const before = new Date(cloud.now.getTime() - days * day);
      while ((await clearSome(collection, time, before, cloud)) === atOnce);
    }
  },
};

const clearSome = (collection: string, time: string, before: Date, cloud: Cloud) =>
  cloud.database.runTransaction(async (transaction) => {
    const read = new Reader(cloud, transaction);
    const old = await read.list(collection, (all) => all.where(time, '<', before).limit(atOnce));
    applyWrites(
      old.map(({ path }): Write => ({ path, delete: true })),
      transaction,
      cloud,
    );
    return old.length;
  });
