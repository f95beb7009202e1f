import { removed, type Write } from '#/model/writes';
import type { Accounts, Cloud } from '#cloud/functions/cloud';
import { refusals } from '#cloud/functions/refusal';

/** Phones that signed in before this moment sign themselves out. */
export const passwordRenewed = (uid: string, { now }: Cloud): Write => ({
  path: `users/${uid}`,
  update: { sifreYenilendi: now, sifreTalebi: removed },
});

export async function setPassword(uid: string, password: string, accounts: Accounts): Promise<void> {
  try {
    await accounts.updateUser(uid, { password });
    await accounts.revokeRefreshTokens(uid);
  } catch (error) {
    if ((error as { code?: string }).code === 'auth/user-not-found') throw refusals.notFound();
    throw error;
  }
}
