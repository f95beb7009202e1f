import { loginAddressFor } from '#/model/userName';
import { loginDomain } from '#/platform/deployment';
import type { ServerAccounts } from '#cloud/local/auth/serverAccounts';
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

/** The demo business. Its administrator needs a second factor, hence the key. */
export async function plantDemo(ground: Ground, password: string, authenticatorKey: string): Promise<void> {
  const built = demoCompany(new Date());
  await openSignIns(built, ground, password);
  ground.accounts.enrolAuthenticator('yonetici', authenticatorKey);
  // The documents last: a start that was broken off is done again, and finds its sign-ins.
  ground.store.commit(built.writes.map(wireWrite), { quiet: true });
}

async function openSignIns({ userNames }: Built, { accounts }: Ground, password?: string): Promise<void> {
  const open = async (uid: string) => {
    await accounts.deleteUser(uid).catch(() => {});
    await accounts.createUser({ uid, email: loginAddressFor(uid, loginDomain), password });
  };
  await Promise.all(userNames.map(open));
}
