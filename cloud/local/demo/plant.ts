import { loginAddressFor } from '#/model/userName';
import { loginDomain } from '#/platform/deployment';
import type { ServerAccounts } from '#cloud/local/auth/serverAccounts';
import { newTotpSecret } from '#cloud/local/auth/totp';
import type { Built } from '#cloud/local/demo/buildBusiness';
import { demoCompany } from '#cloud/local/demo/company';
import type { DocumentStore } from '#cloud/local/documents/types';
import { wireWrite } from '#cloud/local/documents/wireWrite';

interface Ground {
  store: DocumentStore;
  accounts: ServerAccounts;
}

/** Writes a business without setting anything in motion. Its sign-ins have one password, or for tests none. */
export async function plant(built: Built, ground: Ground, password?: string): Promise<void> {
  await openSignIns(built, ground, password);
  ground.store.commit(built.writes.map(wireWrite), { quiet: true });
}

/**
 * The demo business. An administrator needs a second factor: its key, for any authenticator app, is given once
 * and kept nowhere else.
 */
export async function plantDemo(ground: Ground, password: string): Promise<{ authenticatorKey: string }> {
  const built = demoCompany(new Date());
  await openSignIns(built, ground, password);
  const authenticatorKey = newTotpSecret();
  ground.accounts.enrolAuthenticator('yonetici', authenticatorKey);
  // The documents last: a start that was broken off is done again, and finds its sign-ins.
  ground.store.commit(built.writes.map(wireWrite), { quiet: true });
  return { authenticatorKey };
}

async function openSignIns({ userNames }: Built, { accounts }: Ground, password?: string): Promise<void> {
  const open = async (uid: string) => {
    await accounts.deleteUser(uid).catch(() => {});
    await accounts.createUser({ uid, email: loginAddressFor(uid, loginDomain), password });
  };
  await Promise.all(userNames.map(open));
}
