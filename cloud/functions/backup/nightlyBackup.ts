import { addDays, addMonths } from '#/kit/text/calendar';
import { nightlyBackup as status } from '#/model/backupStatus';
import type { StoredDate } from '#/model/record';
import { backupFolder, backupList, takeBackup } from '#cloud/functions/backup/takeBackup';
import type { Cloud } from '#cloud/functions/cloud';
import type { Daily } from '#cloud/functions/daily';
import { write } from '#cloud/functions/outcome';

/** Every account, every night. One that fails is told to the administrators and keeps nobody else from his. */
export const nightlyBackup: Daily = {
  name: 'geceYedegi',
  at: '03:00',
  memory: '1GiB',
  async run(cloud) {
    const { database, now } = cloud;
    const users = await database.collection('users').get();
    const done = { hesap: 0, bayt: 0, foto: 0 };
    const hatalar: string[] = [];
    for (const { id } of users.docs) {
      try {
        const { bayt, foto } = await takeBackup(id, 'gece', cloud);
        done.hesap++;
        done.bayt += bayt;
        done.foto += foto;
      } catch (error) {
        hatalar.push(`${id}: ${(error as Error).message}`);
      }
    }
    const accounts = await database.collection('yedekDizin').get();
    for (const account of accounts.docs) {
      const left = await forgetOldBackups(account.id, cloud);
      if (left === 0 && account.data().silindi) await forgetAccount(account.id, cloud);
    }
    const son = status.whole({ tarih: now, toplamHesap: users.docs.length, ...done, hatalar });
    await write(cloud, [{ path: 'yedekDurum/son', set: son }]);
  },
};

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
