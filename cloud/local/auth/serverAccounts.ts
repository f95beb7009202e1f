import { randomUUID } from 'node:crypto';
import type { Account, Accounts } from '#cloud/functions/cloud';
import type { AccountStore, StoredAccount } from '#cloud/local/auth/accountStore';
import { isEmail, isWeakPassword, normalizeEmail } from '#cloud/local/auth/emailAndPassword';
import { hashPassword } from '#cloud/local/auth/passwords';

/** Refusals of the hosted cloud's server client, by the codes that the functions look at. */
class AccountError extends Error {
  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message);
  }
}

export interface ServerAccounts extends Accounts {
  /** Sets up an authenticator app without the person, for the accounts of a trial. The secret is in Base32. */
  enrolAuthenticator(uid: string, secret: string): void;
}

export function serverAccounts(store: AccountStore, now: () => number): ServerAccounts {
  const publicPart = ({ uid, email }: StoredAccount): Account => ({ uid, email });

  function existing(account: StoredAccount | undefined): StoredAccount {
    if (!account) throw new AccountError('auth/user-not-found', 'There is no such account.');
    return account;
  }

  async function hashed(password: string): Promise<string> {
    if (isWeakPassword(password)) {
      throw new AccountError('auth/invalid-password', 'A password has at least 6 characters.');
    }
    return hashPassword(password);
  }

  return {
    async createUser({ uid = randomUUID().replaceAll('-', ''), email: address, password }) {
      const email = normalizeEmail(address);
      if (!isEmail(email)) throw new AccountError('auth/invalid-email', 'The address is not valid.');
      const hash = password === undefined ? null : await hashed(password);
      if (store.byUid(uid)) throw new AccountError('auth/uid-already-exists', 'The uid is taken.');
      if (store.byEmail(email)) throw new AccountError('auth/email-already-exists', 'The address is taken.');
      const account: StoredAccount = {
        uid,
        email,
        name: '',
        password: hash,
        disabled: 0,
        createdAt: now(),
        signedInAt: 0,
      };
      store.save(account);
      return publicPart(account);
    },

    getUser: async (uid) => publicPart(existing(store.byUid(uid))),
    getUserByEmail: async (email) => publicPart(existing(store.byEmail(normalizeEmail(email)))),

    async updateUser(uid, { password, disabled }) {
      const hash = password === undefined ? undefined : await hashed(password);
      const account = existing(store.byUid(uid));
      const changed: StoredAccount = {
        ...account,
        password: hash ?? account.password,
        disabled: (disabled ?? account.disabled) ? 1 : 0,
      };
      store.save(changed);
      if (hash) store.endSessions(uid);
      return publicPart(changed);
    },

    async revokeRefreshTokens(uid) {
      store.endSessions(existing(store.byUid(uid)).uid);
    },

    async deleteUser(uid) {
      store.remove(existing(store.byUid(uid)).uid);
    },

    enrolAuthenticator(uid, secret) {
      store.saveFactor({
        id: randomUUID(),
        uid: existing(store.byUid(uid)).uid,
        name: '',
        secret,
        lastStep: 0,
        startedAt: now(),
        confirmed: 1,
      });
    },
  };
}
