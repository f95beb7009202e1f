import { addDays, addMonths } from '#/kit/text/calendar';
import { backupAccount, nightlyBackup as status } from '#/model/backupStatus';
import type { StoredDate } from '#/model/record';
import { backupFolder, backupList, takeBackup } from '#cloud/functions/backup/takeBackup';
import type { Cloud } from '#cloud/functions/cloud';
import type { Daily } from '#cloud/functions/daily';
import { write } from '#cloud/functions/outcome';

/**
 * Every account, every night, beginning with those whose last backup is oldest: whoever is left for want of time is
 * first in the next one. What fails is told to the administrators and keeps nobody else from his.
 */
export const nightlyBackup: Daily = {
  name: 'geceYedegi',
  at: '03:00',
  memory: '1GiB',
  mayEndServer: true,
  async run(cloud, mayBegin = () => true) {
    const { database, now } = cloud;
    const waiting = await oldestFirst(cloud);
    const done = { toplamHesap: waiting.length, hesap: 0, bayt: 0, foto: 0 };
    const hatalar: string[] = [];
    const trying = async (uid: string, work: () => Promise<void>) => {
      await work().catch((error: Error) => {
        hatalar.push(`${uid}: ${error.message}`);
        console.error(`The nightly backup of ${uid} failed:`, error);
      });
    };
    while (waiting.length > 0 && mayBegin()) {
      const uid = waiting.shift()!;
      await trying(uid, async () => {
        const { bayt, foto } = await takeBackup(uid, 'gece', cloud);
        done.hesap++;
        done.bayt += bayt;
        done.foto += foto;
      });
    }
    const accounts = await database.collection('yedekDizin').get();
    for (const account of accounts.docs) {
      await trying(account.id, async () => {
        const left = await forgetOldBackups(account.id, cloud);
        if (left === 0 && account.data().silindi) await forgetAccount(account.id, cloud);
      });
    }
    const son = status.whole({ tarih: now, ...done, kalan: waiting.length, hatalar });
    await write(cloud, [{ path: 'yedekDurum/son', set: son }]);
  },
};

async function oldestFirst({ database, now }: Cloud): Promise<string[]> {
  const directory = await database.collection('yedekDizin').get();
  const last = new Map(
    directory.docs.map((one) => [
      one.id,
      backupAccount.read(one.id, one.data(), now).sonYedekTarih?.getTime(),
    ]),
  );
  const users = await database.collection('users').get();
  return users.docs.map(({ id }) => id).sort((a, b) => (last.get(a) ?? 0) - (last.get(b) ?? 0));
}

/** A month of nights; the first of each month and what was saved before a deletion, a year. Gives how many stay. */
async function forgetOldBackups(uid: string, cloud: Cloud): Promise<number> {
  const { database, files, now } = cloud;
  const all = await database.collection(backupList(uid)).get();
  let left = all.docs.length;
  for (const { ref, data } of all.docs.map((one) => ({ ref: one.ref, data: one.data() }))) {
    const taken = (data.zaman as StoredDate).toDate();
    const isLasting = data.tur === 'silinmeden-once' || String(data.gun).endsWith('-01');
    if (taken >= (isLasting ? addMonths(now, -12) : addDays(now, -30))) continue;
    await files.file(String(data.yol)).delete({ ignoreNotFound: true });
    await write(cloud, [{ path: ref.path, delete: true }]);
    left--;
  }
  return left;
}

/** Without a backup nobody can bring it back, so its photos go as well. */
async function forgetAccount(uid: string, cloud: Cloud): Promise<void> {
  await cloud.files.deleteFiles({ prefix: `${backupFolder(uid)}/` });
  await write(cloud, [{ path: `yedekDizin/${uid}`, delete: true }]);
}
