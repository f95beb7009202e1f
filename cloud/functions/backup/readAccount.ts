import { isEmployeeUser, readUserProfile } from '#/model/user';
import { loginAddressFor } from '#/model/userName';
import type { BackedUp, BackupHead } from '#cloud/functions/backup/backupFile';
import type { Cloud, Moment, QueryDocumentSnapshot } from '#cloud/functions/cloud';

/** Phones register themselves anew. */
const left = new Set(['bildirimJetonlari']);
/** Of the server's book of what it has done, only what belongs to a record; the rest forbids repeated events. */
const lastingMark = /^(talep|no|onay|iptal|sayim|ziyaret|maliyet)_/;
/** The server's own books, which no list of an account's records names. */
const books = new Set(['islenen', 'sayaclar', 'ortalamalar']);

/** An employee is his document and his sign-in; an owner is his whole business with its staff. */
export async function readAccount(uid: string, moment: Moment, { database, accounts, settings }: Cloud) {
  const found = await database.doc(`users/${uid}`).get();
  if (!found.exists) return undefined;
  const own = found as QueryDocumentSnapshot;
  const profile = readUserProfile(uid, own.data());
  const isOwner = !isEmployeeUser(profile);
  const staff = isOwner ? await database.collection('users').where('isletmeUid', '==', uid).get() : undefined;
  const people = [own, ...(staff?.docs ?? [])];

  const girisler: BackupHead['girisler'] = [];
  for (const person of people) {
    const account = await accounts.getUser(person.id).catch(() => undefined);
    // A deletion that was broken off has closed his sign-in already.
    const { kullaniciAdi } = readUserProfile(person.id, person.data());
    const eposta = account?.email || (kullaniciAdi && loginAddressFor(kullaniciAdi, settings.loginDomain));
    if (eposta) girisler.push({ uid: person.id, eposta });
  }

  async function* documents(): AsyncIterable<BackedUp[]> {
    yield people.map(backedUp);
    if (!isOwner) return;
    for (const collection of await own.ref.listCollections()) {
      if (left.has(collection.id)) continue;
      const isKept = ({ id }: QueryDocumentSnapshot) => collection.id !== 'islenen' || lastingMark.test(id);
      for await (const page of moment.pages(collection)) yield page.filter(isKept).map(backedUp);
    }
    for await (const page of moment.pages(logOf(uid, database))) yield page.map(backedUp);
  }
  return {
    profile,
    people: people.map(({ ref }) => ref.path),
    head: { uid, girisler },
    documents: documents(),
  };
}

export const logOf = (uid: string, database: Cloud['database']) =>
  database.collection('islemGecmisi').where('isletmeUid', '==', uid);

const backedUp = (one: QueryDocumentSnapshot): BackedUp => [one.ref.path, one.data()];

/** What the list of backups calls a record; undefined for what it doesn't count. */
export function kindOf(path: string, uid: string): string | undefined {
  const [top, id, collection] = path.split('/');
  if (collection) return books.has(collection) ? undefined : collection;
  return top === 'users' && id !== uid ? 'calisan' : undefined;
}
