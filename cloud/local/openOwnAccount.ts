import { randomCode } from '#/model/randomCode';
import { loginAddressFor, normalizeUserName, userNameProblem } from '#/model/userName';
import { type Fields, serverTime } from '#/model/writes';
import { loginDomain } from '#/platform/deployment';
import { openAccounts } from '#cloud/local/auth/openAccounts';
import { serverSecret } from '#cloud/local/auth/secret';
import { newTotpSecret } from '#cloud/local/auth/totp';
import { openDatabaseFile } from '#cloud/local/databaseFile';
import { openDocumentStore } from '#cloud/local/documents/store';
import { wireWrite } from '#cloud/local/documents/wireWrite';

interface OwnAccount {
  /** What the business is called. */
  name: string;
  userName: string;
  /** Looks after all businesses, and has none. */
  isAdministrator?: boolean;
}

/** What its holder signs in with. The password is kept nowhere else. */
export interface OpenedAccount {
  userName: string;
  password: string;
  /** For the authenticator app that an administrator needs. */
  authenticatorKey: string | undefined;
}

/** Makes an empty team business with its owner, or an administrator, in the folder of a server that isn't running. */
export async function openOwnAccount(dataDir: string, wished: OwnAccount): Promise<OpenedAccount> {
  const userName = normalizeUserName(wished.userName);
  if (!userName || userNameProblem(userName)) {
    throw new Error(
      'A user name has 3 to 30 letters, digits, dots or underscores. It begins with a letter and ends with no dot.',
    );
  }
  const file = openDatabaseFile(dataDir);
  try {
    const store = openDocumentStore(file);
    const { accounts } = openAccounts(file, { secret: serverSecret(dataDir) });
    const email = loginAddressFor(userName, loginDomain);
    const holder = await accounts.getUserByEmail(email).catch(() => undefined);
    if (holder && store.get(`users/${holder.uid}`)) {
      throw new Error(`The user name ${userName} is taken: choose another.`);
    }
    // A sign-in without its document was left by a run that was broken off.
    if (holder) await accounts.deleteUser(holder.uid);

    const password = randomCode(10);
    const { uid } = await accounts.createUser({ email, password });
    const authenticatorKey = wished.isAdministrator ? newTotpSecret() : undefined;
    if (authenticatorKey) accounts.enrolAuthenticator(uid, authenticatorKey);
    const set = { ...accountFields(wished), kullaniciAdi: userName, firmaAdi: wished.name.trim() };
    store.commit([wireWrite({ path: `users/${uid}`, set })]);
    return { userName, password, authenticatorKey };
  } finally {
    file.close();
  }
}

function accountFields({ isAdministrator }: OwnAccount): Fields {
  const common = { durdu: false, olusturma: serverTime };
  if (isAdministrator) return { ...common, rol: 'admin' };
  // Hidden settings and sale prices stand apart from the start: there is nothing to move there.
  const apart = { gizliTasindi: true, stokFiyatTasindi: true };
  return { ...common, ...apart, rol: 'usta', isletme: true, meslekler: [], ekip: {}, sonFormNo: 0 };
}
