import { formatDate } from '#/kit/text/dates';
import { readUserProfile } from '#/model/user';
import type { Write } from '#/model/writes';
import { type Backup, packBackup } from '#cloud/functions/backup/backupFile';
import { countRecords, readAccount } from '#cloud/functions/backup/readAccount';
import type { Cloud } from '#cloud/functions/cloud';
import { write } from '#cloud/functions/outcome';
import { refusals } from '#cloud/functions/refusal';

type BackupKind = 'gece' | 'silinmeden-once' | 'geri-yukleme-oncesi' | 'elle';

/** One entry in the list of an account's backups. */
export interface BackupEntry {
  yol: string;
  tur: BackupKind;
  gun: string;
  zaman: Date;
  bayt: number;
  sayilar: { [kind: string]: number };
}

export const backupFolder = (uid: string) => `yedekler/${uid}`;
export const backupList = (uid: string) => `yedekDizin/${uid}/yedekler`;

/** Writes the account into a file of its own, with copies of the photos that no earlier backup has. */
export async function takeBackup(uid: string, tur: BackupKind, cloud: Cloud) {
  const backup = await readAccount(uid, cloud);
  if (!backup) throw refusals.notFound();
  const packed = await packBackup(backup);
  const gun = formatDate(cloud.now, 'y-MM-dd');
  // The night's backup has the day for its name, so a second run of that night replaces it.
  const name = tur === 'gece' ? gun : `${gun}_${formatDate(cloud.now, 'HHmmss')}_${tur}`;
  const yol = `${backupFolder(uid)}/${name}.json.gz`;
  await cloud.files.file(yol).save(packed, { contentType: 'application/gzip' });
  const foto = await copyPhotos(`users/${uid}/`, `${backupFolder(uid)}/dosyalar/`, cloud);

  const entry: BackupEntry = {
    yol,
    tur,
    gun,
    zaman: cloud.now,
    bayt: packed.length,
    sayilar: countRecords(backup),
  };
  const writes: Write[] = [
    { path: `${backupList(uid)}/${name}`, set: { ...entry } },
    { path: `yedekDizin/${uid}`, merge: { ...directoryEntry(backup), sonYedekTarih: cloud.now } },
  ];
  await write(cloud, writes);
  return { ...entry, foto };
}

function directoryEntry({ uid, belgeler }: Backup) {
  const { firmaAdi, calisanAdi, kullaniciAdi, rol } = readUserProfile(uid, belgeler[`users/${uid}`]!);
  return { ad: calisanAdi || firmaAdi, kullaniciAdi, rol, silindi: false };
}

/** Copies what is missing from one folder to another, and counts it. */
export async function copyPhotos(from: string, to: string, { files }: Cloud): Promise<number> {
  const [there] = await files.getFiles({ prefix: to });
  const known = new Set(there.map((file) => file.name.slice(to.length)));
  const [all] = await files.getFiles({ prefix: from });
  const missing = all.filter((file) => !known.has(file.name.slice(from.length)));
  for (const file of missing) {
    const [content] = await file.download();
    const { contentType = 'application/octet-stream', metadata = {} } = file.metadata;
    const kept = Object.fromEntries(Object.entries(metadata).map(([key, value]) => [key, String(value)]));
    const copy = files.file(`${to}${file.name.slice(from.length)}`);
    await copy.save(content, { contentType, metadata: { metadata: kept } });
  }
  return missing.length;
}
