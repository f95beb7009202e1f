import { formatDate } from '#/kit/text/dates';
import type { UserRecord } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import { type BackedUp, backupText, packed } from '#cloud/functions/backup/backupFile';
import { kindOf, readAccount } from '#cloud/functions/backup/readAccount';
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

type Seen = (path: string, fields: Fields) => void;

export const backupFolder = (uid: string) => `yedekler/${uid}`;
export const backupList = (uid: string) => `yedekDizin/${uid}/yedekler`;

/**
 * Writes the account into a file of its own, with copies of the photos that no earlier backup has. `seen` hears of
 * every document in it.
 */
export async function takeBackup(uid: string, tur: BackupKind, cloud: Cloud, seen: Seen = () => {}) {
  const gun = formatDate(cloud.now, 'y-MM-dd');
  // The night's backup has the day for its name, so a second run of that night replaces it.
  const name = tur === 'gece' ? gun : `${gun}_${formatDate(cloud.now, 'HHmmss')}_${tur}`;
  const yol = `${backupFolder(uid)}/${name}.json.gz`;
  const { profile, people, ...written } = await writeAccount(uid, yol, cloud, seen);
  const foto = await copyPhotos(`users/${uid}/`, `${backupFolder(uid)}/dosyalar/`, cloud);

  const entry: BackupEntry = { yol, tur, gun, zaman: cloud.now, ...written };
  const writes: Write[] = [
    { path: `${backupList(uid)}/${name}`, set: { ...entry } },
    { path: `yedekDizin/${uid}`, merge: { ...directoryEntry(profile), sonYedekTarih: cloud.now } },
  ];
  await write(cloud, writes);
  return { ...entry, foto, people };
}

/** The file shows the moment at which it began, and no more than a page of it is ever in memory. */
async function writeAccount(uid: string, yol: string, cloud: Cloud, seen: Seen) {
  const moment = cloud.openMoment();
  try {
    const account = await readAccount(uid, moment, cloud);
    if (!account) throw refusals.notFound();
    const { profile, people, head, documents } = account;
    const sayilar: BackupEntry['sayilar'] = { hesap: 1 };
    const counted = passing(documents, (page: BackedUp[]) => {
      for (const [path, fields] of page) {
        const kind = kindOf(path, uid);
        if (kind) sayilar[kind] = (sayilar[kind] ?? 0) + 1;
        seen(path, fields);
      }
    });
    let bayt = 0;
    const measured = passing(packed(backupText(head, counted)), (part: Buffer) => {
      bayt += part.length;
    });
    await cloud.files.file(yol).save(measured, { contentType: 'application/gzip' });
    return { profile, people, bayt, sayilar };
  } finally {
    moment.end();
  }
}

async function* passing<T>(all: AsyncIterable<T>, look: (one: T) => void): AsyncIterable<T> {
  for await (const one of all) {
    look(one);
    yield one;
  }
}

const directoryEntry = ({ firmaAdi, calisanAdi, kullaniciAdi, rol }: UserRecord) => ({
  ad: calisanAdi || firmaAdi,
  kullaniciAdi,
  rol,
  silindi: false,
});

/**
 * Copies what is missing from one folder to another, and counts it. One photo that has been lost or damaged keeps no
 * other from being saved; where nothing can be written, the whole fails.
 */
export async function copyPhotos(from: string, to: string, { files }: Cloud): Promise<number> {
  const [there] = await files.getFiles({ prefix: to });
  const known = new Set(there.map((file) => file.name.slice(to.length)));
  const [all] = await files.getFiles({ prefix: from });
  const missing = all.filter((file) => !known.has(file.name.slice(from.length)));
  let copied = 0;
  for (const file of missing) {
    let content: Buffer;
    try {
      [content] = await file.download();
    } catch (error) {
      console.error(`The photo ${file.name} can't be read:`, error);
      continue;
    }
    const { contentType = 'application/octet-stream', metadata = {} } = file.metadata;
    const kept = Object.fromEntries(Object.entries(metadata).map(([key, value]) => [key, String(value)]));
    const copy = files.file(`${to}${file.name.slice(from.length)}`);
    await copy.save(content, { contentType, metadata: { metadata: kept } });
    copied++;
  }
  return copied;
}
