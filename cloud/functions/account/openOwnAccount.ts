import { randomCode } from '#/model/randomCode';
import { loginAddressFor, normalizeUserName, userNameProblem } from '#/model/userName';
import { type Fields, serverTime } from '#/model/writes';
import type { Cloud } from '#cloud/functions/cloud';
import { write } from '#cloud/functions/outcome';

/** A cloud as the command of its keeper reaches it. */
export interface OwnCloud {
  cloud: Pick<Cloud, 'database' | 'fieldValues' | 'accounts' | 'now'> & { settings: { loginDomain: string } };
  /** Gives the account an authenticator app as second factor. Answers with the key for the app. */
  enrolAuthenticator(uid: string, email: string, password: string): Promise<string>;
}

interface Business {
  /** What the business is called. */
  name: string;
  userName: string;
  /** Signs the quotes. */
  ownerName: string;
  /** Whoever was at the customer's writes work and payment himself. In a team an office gives the jobs to technicians. */
  isOnePerson?: boolean | undefined;
}

/** What its holder signs in with. The password is kept nowhere else. */
interface OpenedAccount {
  userName: string;
  password: string;
}

/**
 * Makes an empty business with its owner. Undefined when the business was there already, and only learnt its owner's
 * name.
 */
export async function openBusiness(
  { cloud }: OwnCloud,
  { name, userName, ownerName, isOnePerson = false }: Business,
): Promise<OpenedAccount | undefined> {
  const firmaAdi = name.trim();
  const yetkiliAdi = ownerName.trim();
  const holder = await holderOf(chosen(userName), cloud);
  if (holder.stored && firmaAdi && holder.stored.firmaAdi === firmaAdi) {
    // Sales are paid on the job in one kind and on the sale in the other: old debts would appear or vanish.
    if (isOnePerson && holder.stored.isletme) {
      throw new Error(
        `${firmaAdi} was made for a team, and that stays so. Make another business under a new user name.`,
      );
    }
    await write(cloud, [{ path: `users/${holder.uid}`, update: { yetkiliAdi } }]);
    return undefined;
  }
  const { uid, password } = await openSignIn(holder, cloud);
  await writeAccount(holder, cloud, uid, {
    rol: 'usta',
    isletme: !isOnePerson,
    firmaAdi,
    yetkiliAdi,
    meslekler: [],
    ekip: {},
    sonFormNo: 0,
    // Hidden settings and sale prices stand apart from the start: there is nothing to move there.
    gizliTasindi: true,
    stokFiyatTasindi: true,
  });
  return { userName: holder.userName, password };
}

/** Makes somebody who looks after all businesses, and has none. */
export async function openAdministrator(own: OwnCloud, wishedName: string) {
  const holder = await holderOf(chosen(wishedName), own.cloud);
  const { uid, password } = await openSignIn(holder, own.cloud);
  const authenticatorKey = await own.enrolAuthenticator(uid, holder.email, password);
  await writeAccount(holder, own.cloud, uid, { rol: 'admin' });
  return { userName: holder.userName, password, authenticatorKey };
}

interface Holder {
  userName: string;
  email: string;
  /** "" while nobody has this user name. */
  uid: string;
  stored: Fields | undefined;
}

function chosen(wishedName: string): string {
  const userName = normalizeUserName(wishedName);
  if (userName && !userNameProblem(userName)) return userName;
  throw new Error(
    'A user name has 3 to 30 letters, digits, dots or underscores. It begins with a letter and ends with no dot.',
  );
}

export async function holderOf(
  userName: string,
  { accounts, database, settings }: OwnCloud['cloud'],
): Promise<Holder> {
  const email = loginAddressFor(userName, settings.loginDomain);
  const uid = await accounts.getUserByEmail(email).then(
    (found) => found.uid,
    (error) => {
      if (error.code !== 'auth/user-not-found') throw error;
      return '';
    },
  );
  return {
    userName,
    email,
    uid,
    stored: uid ? (await database.doc(`users/${uid}`).get()).data() : undefined,
  };
}

export async function openSignIn(
  { userName, email, uid, stored }: Holder,
  { accounts }: OwnCloud['cloud'],
  password = randomCode(10),
) {
  if (stored) throw new Error(`The user name ${userName} is taken: choose another.`);
  // A sign-in without its document was left by a run that was broken off.
  if (uid) await accounts.deleteUser(uid);
  return { uid: (await accounts.createUser({ email, password })).uid, password };
}

async function writeAccount({ userName }: Holder, cloud: OwnCloud['cloud'], uid: string, fields: Fields) {
  const set = { ...fields, kullaniciAdi: userName, durdu: false, olusturma: serverTime };
  await write(cloud, [{ path: `users/${uid}`, set }]);
}
