/*
 * These four calls let administrators list an account's backups, take one now, download one as
 * JSON and bring an account back from one. Listing and taking start from a uid, the other two from
 * the path of a backup file. That path goes through listedFile first, which yields the stored file
 * and the uid written in the path.
 */
import type { StoredDate } from '#/model/record';
import { unpacked } from '#cloud/functions/backup/backupFile';
import { restoreBackup } from '#cloud/functions/backup/restoreBackup';
import { backupList, takeBackup } from '#cloud/functions/backup/takeBackup';
import { callableInSteps } from '#cloud/functions/callable';
import { isAdministrator } from '#cloud/functions/caller';
import type { Cloud, StoredFile } from '#cloud/functions/cloud';
import { given } from '#cloud/functions/given';
import { Refusal } from '#cloud/functions/refusal';

const longCall = 540;

/** Newest first. */
export const listBackups = callableInSteps({
  name: 'yedekListe',
  seconds: 60,
  arguments: { uid: given.id },
  may: isAdministrator,
  async steps({ args: { uid }, cloud }) {
    const found = await cloud.database.collection(backupList(uid)).orderBy('zaman', 'desc').get();
    const yedekler = found.docs.map((one) => {
      const { zaman, ...entry } = one.data();
      // The stored date leaves as ISO text, such as 2026-12-30T06:00:00.000Z; the other fields of
      // the entry go out as they are.
      return { ...entry, zaman: (zaman as StoredDate).toDate().toISOString() };
    });
    return { yedekler };
  },
});

export const backupNow = callableInSteps({
  name: 'yedekAl',
  seconds: longCall,
  memory: '1GiB',
  arguments: { uid: given.id },
  may: isAdministrator,
  async steps({ args: { uid }, cloud }) {
    await takeBackup(uid, 'elle', cloud);
    return { ok: true };
  },
});

export const downloadBackup = callableInSteps({
  name: 'yedekIndir',
  seconds: longCall,
  memory: '1GiB',
  arguments: { yol: given.text },
  may: isAdministrator,
  async steps({ args: { yol }, cloud }) {
    const { file } = await listedFile(yol, cloud);
    // The unpacked text is gathered in one string, so the memory needed grows with the size of the
    // account.
    let json = '';
    for await (const part of unpacked(file.createReadStream())) json += part;
    return { json };
  },
});

export const returnToBackup = callableInSteps({
  name: 'yedekGeriYukle',
  seconds: longCall,
  memory: '2GiB',
  arguments: { yol: given.text, tamamen: given.truth },
  may: isAdministrator,
  async steps({ args: { yol, tamamen }, cloud }) {
    const { uid, file } = await listedFile(yol, cloud);
    return restoreBackup(uid, file, tamamen, cloud);
  },
});

/** Only files that stand in the list of backups, whatever path was sent. */
async function listedFile(
  path: string,
  { database, files }: Cloud,
): Promise<{ uid: string; file: StoredFile }> {
  // For yedekler/abc/2026-12-30.json.gz this gives uid abc and name 2026-12-30. Neither part may
  // hold a slash or a dot, so a photo under dosyalar/ doesn't match. Without a match uid is empty,
  // no entry is looked up, and the call is refused below.
  const [, uid = '', name] = /^yedekler\/([\w-]+)\/([\w-]+)\.json\.gz$/.exec(path) ?? [];
  const entry = uid ? await database.doc(`${backupList(uid)}/${name}`).get() : undefined;
  const file = files.file(path);
  // An entry without its file is refused just like a file without its entry.
  if (!entry?.exists || !(await file.exists())[0]) {
    throw new Refusal('failed-precondition', 'Bu yedek bulunamadı.');
  }
  return { uid, file };
}
