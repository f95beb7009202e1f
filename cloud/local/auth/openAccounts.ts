import type { Database } from 'better-sqlite3';
import { openAccountStore } from '#cloud/local/auth/accountStore';
import { clientCalls } from '#cloud/local/auth/clientCalls';
import { signInRoute } from '#cloud/local/auth/route';
import { serverAccounts } from '#cloud/local/auth/serverAccounts';
import { openTokens } from '#cloud/local/auth/tokens';

interface AccountsOptions {
  /** Signs the tokens: `serverSecret(dataDir)`. */
  secret: string;
  /** Milliseconds since 1970. */
  now?: () => number;
}

/** The sign-in service: who people are, and the tokens that say so to the other services. */
export function openAccounts(database: Database, { secret, now = Date.now }: AccountsOptions) {
  const store = openAccountStore(database);
  const tokens = openTokens(secret, now);
  return {
    route: signInRoute(clientCalls(store, tokens, now)),
    /** `undefined` for a token that is forged, altered or out of date. */
    verifyToken: tokens.readIdentity,
    accounts: serverAccounts(store, now),
  };
}
