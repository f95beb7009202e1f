import type { Write } from '#/model/writes';
import type { Cloud } from '#cloud/functions/cloud';
import { type Daily, forEachRoot } from '#cloud/functions/daily';
import { inTransaction } from '#cloud/functions/outcome';
import type { Reader } from '#cloud/functions/reader';

const day = 24 * 3600_000;
const atOnce = 400;

interface Notes {
  collection: string;
  time: string;
  days: number;
}

/** What the server wrote down for itself and nobody needs any more. */
const oldNotes: Notes[] = [
  { collection: 'denemeler', time: 'son', days: 1 },
  { collection: 'gidenKutusu', time: 'zaman', days: 90 },
];

export const forgetOldNotes: Daily = {
  name: 'defterTemizligi',
  at: '03:30',
  async run(cloud) {
    for (const notes of oldNotes) await forget(notes, cloud);
    // Employees' phones leave receipts below their own documents.
    const people = await cloud.database.collection('users').get();
    await forEachRoot(
      people.docs.map(({ ref }) => ref.path),
      (root) => forget(doneIn(root), cloud),
    );
  },
};

/** Events, calls and phones' batches come twice within days. What has to be known for good stands there without a time. */
const doneIn = (root: string): Notes => ({ collection: `${root}/islenen`, time: 'zaman', days: 30 });

async function forget({ collection, time, days }: Notes, cloud: Cloud): Promise<void> {
  const before = new Date(cloud.now.getTime() - days * day);
  const forgetSome = async (read: Reader) => {
    const old = await read.list(collection, (all) => all.where(time, '<', before).limit(atOnce));
    return { writes: old.map(({ path }): Write => ({ path, delete: true })) };
  };
  while ((await inTransaction(cloud, forgetSome)).writes.length === atOnce);
}
