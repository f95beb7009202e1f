import { readUserProfile } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import { type BackupHead, markOf, openBackup } from '#cloud/functions/backup/backupFile';
import { isPerson, markDeleted } from '#cloud/functions/backup/markDeleted';
import { backupFolder, copyPhotos, takeBackup } from '#cloud/functions/backup/takeBackup';
import type { Cloud, StoredFile } from '#cloud/functions/cloud';
import { numberIn } from '#cloud/functions/numbers/nextNumber';
import { Refusal } from '#cloud/functions/refusal';

/**
 * Brings back what is missing; with `whole` the account becomes what it was, and what came later goes. What people
 * enter in these minutes stays. Nothing follows from restored records: their bookings were made long ago.
 */
export async function restoreBackup(uid: string, file: StoredFile, whole: boolean, cloud: Cloud) {
  const own = `users/${uid}`;
  const isDeleted = !(await cloud.database.doc(own).get()).exists;
  if (isDeleted && whole) {
    throw new Refusal('failed-precondition', 'Silinmiş hesap önce geri getirilir.');
  }
  /** What is there now and hasn't been met in the backup, with marks of its content. */
  const present = new Map<string, string>();
  const safety = isDeleted
    ? undefined
    : await takeBackup(uid, 'geri-yukleme-oncesi', cloud, (path, fields) =>
        present.set(path, markOf(fields)),
      );

  const { head, documents } = await openBackup(file.createReadStream());
  const people: string[] = [];
  let rol = '';
  let yazilan = 0;
  let silinen = 0;
  await cloud.writeQuietly(writes());
  const acilanGiris = await reopenSignIns(head, cloud);
  const foto = await copyPhotos(`${backupFolder(uid)}/dosyalar/`, `users/${uid}/`, cloud);
  await markDeleted(people, false, cloud);
  return {
    yazilan,
    silinen,
    acilanGiris: acilanGiris.opened,
    foto,
    ...(safety && { oncekiYedek: safety.yol }),
    rol,
    uyarilar: acilanGiris.failed,
  };

  async function* writes(): AsyncIterable<Write> {
    for await (const [path, fields] of documents) {
      if (isPerson(path)) people.push(path);
      if (path === own) rol = readUserProfile(uid, fields).rol;
      const mark = present.get(path);
      if (whole) present.delete(path);
      else if (needsNoReturn(path)) continue;
      const isColleague = isPerson(path) && path !== own;
      if (mark && (!whole || isColleague || mark === markOf(fields))) continue;
      yazilan++;
      yield { path, set: mark ? await besidePresent(path, fields) : fields };
    }
    if (!whole) return;
    // Colleagues who came later keep their sign-ins, and the log what has happened.
    for (const path of present.keys()) {
      if (!path.startsWith(`${own}/`) || path.includes('/sayaclar/')) continue;
      silinen++;
      yield { path, delete: true };
    }
  }

  /**
   * It is there. Or its owner is, and the server has taken away since what it kept beside that: a reservation when the
   * goods were handed over, the cost of a visit when a job was written for it, that of a job when it was cancelled.
   */
  function needsNoReturn(path: string): boolean {
    const owners = {
      malzemeTalepleri: '/rezervasyonlar/',
      randevular: '/isMaliyetleri/',
      isler: '/isMaliyetleri/',
    };
    return Object.entries(owners).some(([owner, kept]) => present.has(path.replace(kept, `/${owner}/`)));
  }

  /** Numbers and access go on from where they are today. */
  async function besidePresent(path: string, fields: Fields): Promise<Fields> {
    if (path !== own && !path.includes('/sayaclar/')) return fields;
    const today = (await cloud.database.doc(path).get()).data();
    const counted = withLatestNumbers(fields, today);
    return path === own ? withPresentAccess(counted, today) : counted;
  }
}

/** In a team's counters, and on the document of an owner who counts for himself. */
const lastNumbers = ['son', 'sonFormNo', 'sonTeklifNo'];

/** Numbers that were printed since the backup aren't given again. */
function withLatestNumbers(stored: Fields, present: Fields = {}): Fields {
  const latest = lastNumbers
    .filter((key) => key in present)
    .map((key) => [key, Math.max(numberIn(stored[key]), numberIn(present[key]))]);
  return { ...stored, ...Object.fromEntries(latest) };
}

const access = ['ekip', 'departmanlar', 'durdu', 'sifreYenilendi'];

/** Who may sign in, and what he may do, is no record: it stays as it is today. */
function withPresentAccess(stored: Fields, present: Fields | undefined): Fields {
  if (!present) return stored;
  const others = Object.entries(stored).filter(([key]) => !access.includes(key));
  const today = Object.entries(present).filter(([key]) => access.includes(key));
  return Object.fromEntries([...others, ...today]);
}

/** Without a password: whoever gets his account back is given a new one. */
async function reopenSignIns({ girisler }: BackupHead, { accounts }: Cloud) {
  const opened: string[] = [];
  const failed: string[] = [];
  for (const { uid, eposta } of girisler) {
    if (await accounts.getUser(uid).catch(() => undefined)) continue;
    try {
      await accounts.createUser({ uid, email: eposta });
      opened.push(uid);
    } catch {
      failed.push(`${eposta} girişi açılamadı; adres başka bir hesapta.`);
    }
  }
  return { opened, failed };
}
