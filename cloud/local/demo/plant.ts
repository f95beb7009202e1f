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

/** Opens the sign-ins, all with one password or for tests with none, and writes the documents without setting anything in motion. */
export async function plant({ userNames, writes }: Built, { store, accounts }: Ground, password?: string) {
  for (const uid of userNames) {
    await accounts.createUser({ uid, email: loginAddressFor(uid, loginDomain), password });
  }
  // Last: whoever looks for the business finds it whole.
  store.commit(writes.map(wireWrite), { quiet: true });
}

/**
 * The demo business. An administrator needs a second factor: its key, for any authenticator app, is given once
 * and kept nowhere else.
 */
export async function plantDemo(ground: Ground, password: string): Promise<{ authenticatorKey: string }> {
  await plant(demoCompany(new Date()), ground, password);
  const authenticatorKey = newTotpSecret();
  ground.accounts.enrolAuthenticator('yonetici', authenticatorKey);
  return { authenticatorKey };
}
