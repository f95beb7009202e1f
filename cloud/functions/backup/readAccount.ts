import { isEmployeeUser, readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import type { Backup } from '#cloud/functions/backup/backupFile';
import type { Cloud } from '#cloud/functions/cloud';

/** Phones register themselves anew. */
const left = new Set(['bildirimJetonlari']);
/** Of the server's book of what it has done, only what belongs to a record; the rest forbids repeated events. */
const lastingMark = /^(talep|no|onay|iptal|sayim|ziyaret|maliyet)_/;
/** The server's own books, which no list of an account's records names. */
const books = new Set(['islenen', 'sayaclar', 'ortalamalar']);

/** An employee is his document and his sign-in; an owner is his whole business with its staff. */
export async function readAccount(uid: string, { database, accounts }: Cloud): Promise<Backup | undefined> {
  const found = await database.doc(`users/${uid}`).get();
  const fields = found.data();
  if (!fields) return undefined;
  const belgeler: { [path: string]: Fields } = { [found.ref.path]: fields };
  const people = [uid];

  if (!isEmployeeUser(readUserProfile(uid, fields))) {
    for (const collection of await found.ref.listCollections()) {
      if (left.has(collection.id)) continue;
      for (const one of (await collection.get()).docs) {
        if (collection.id !== 'islenen' || lastingMark.test(one.id)) belgeler[one.ref.path] = one.data();
      }
    }
    const staff = await database.collection('users').where('isletmeUid', '==', uid).get();
    for (const member of staff.docs) {
      belgeler[member.ref.path] = member.data();
      people.push(member.id);
    }
    const log = await database.collection('islemGecmisi').where('isletmeUid', '==', uid).get();
    for (const entry of log.docs) belgeler[entry.ref.path] = entry.data();
  }

  const girisler: Backup['girisler'] = [];
  for (const person of people) {
    const account = await accounts.getUser(person).catch(() => undefined);
    if (account?.email) girisler.push({ uid: person, eposta: account.email });
  }
  return { uid, girisler, belgeler };
}

/** How many records of each kind, for the list of backups. */
export function countRecords({ uid, belgeler }: Backup): { [kind: string]: number } {
  const counts: { [kind: string]: number } = { hesap: 1 };
  const count = (kind: string) => {
    counts[kind] = (counts[kind] ?? 0) + 1;
  };
  for (const path of Object.keys(belgeler)) {
    const [top, id, collection] = path.split('/');
    if (collection && !books.has(collection)) count(collection);
    if (top === 'users' && !collection && id !== uid) count('calisan');
  }
  return counts;
}
