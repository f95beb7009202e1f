import { readUserProfile } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import type { Backup } from '#cloud/functions/backup/backupFile';
import { markDeleted, peopleOf } from '#cloud/functions/backup/markDeleted';
import { readAccount } from '#cloud/functions/backup/readAccount';
import { backupFolder, copyPhotos, takeBackup } from '#cloud/functions/backup/takeBackup';
import type { Cloud } from '#cloud/functions/cloud';
import { numberIn } from '#cloud/functions/numbers/nextNumber';
import { Refusal } from '#cloud/functions/refusal';

/**
 * Brings back what is missing; with `whole` the account becomes what it was, and what came later goes. Nothing
 * follows from restored records: their bookings were made long ago.
 */
export async function restoreBackup(backup: Backup, whole: boolean, cloud: Cloud) {
  const { uid, belgeler } = backup;
  const present = await readAccount(uid, cloud);
  if (!present && whole) {
    throw new Refusal('failed-precondition', 'Silinmiş hesap önce geri getirilir.');
  }
  const safety = present && (await takeBackup(uid, 'geri-yukleme-oncesi', cloud));

  const now = present?.belgeler ?? {};
  const writes: Write[] = [];
  const own = `users/${uid}`;
  const colleagues = new Set(peopleOf(backup).filter((path) => path !== own));
  for (const [path, fields] of Object.entries(belgeler)) {
    if (path in now && (!whole || colleagues.has(path))) continue;
    const counts = path === own || path.includes('/sayaclar/');
    const set = counts ? withLatestNumbers(fields, now[path]) : fields;
    writes.push({ path, set: path === own ? withPresentAccess(set, now[path]) : set });
  }
  if (whole) {
    // Colleagues who came later keep their sign-ins, and the log what has happened.
    const later = Object.keys(now).filter((path) => path.startsWith(`users/${uid}/`) && !(path in belgeler));
    writes.push(
      ...later.filter((path) => !path.includes('/sayaclar/')).map((path): Write => ({ path, delete: true })),
    );
  }
  await cloud.writeQuietly(writes);
  const acilanGiris = await reopenSignIns(backup, cloud);
  const foto = await copyPhotos(`${backupFolder(uid)}/dosyalar/`, `users/${uid}/`, cloud);
  await markDeleted(peopleOf(backup), false, cloud);

  const { rol } = readUserProfile(uid, belgeler[`users/${uid}`]!);
  return {
    yazilan: writes.filter((write) => 'set' in write).length,
    acilanGiris: acilanGiris.opened,
    foto,
    ...(safety && { oncekiYedek: safety.yol }),
    rol,
    uyarilar: acilanGiris.failed,
  };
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
async function reopenSignIns({ girisler }: Backup, { accounts }: Cloud) {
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
