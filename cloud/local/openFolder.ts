import { loginDomain } from '#/platform/deployment';
import type { OwnCloud } from '#cloud/functions/account/openOwnAccount';
import { openAccounts } from '#cloud/local/auth/openAccounts';
import { serverSecret } from '#cloud/local/auth/secret';
import { newTotpSecret } from '#cloud/local/auth/totp';
import { openDatabaseFile } from '#cloud/local/databaseFile';
import { openServerDatabase, serverFieldValues } from '#cloud/local/documents/database';
import { openDocumentStore } from '#cloud/local/documents/store';

/** The folder of a server that isn't running. */
export function openFolder(dataDir: string): OwnCloud & { close(): void } {
  const file = openDatabaseFile(dataDir);
  const { accounts } = openAccounts(file, { secret: serverSecret(dataDir) });
  return {
    cloud: {
      database: openServerDatabase(openDocumentStore(file)),
      fieldValues: serverFieldValues,
      accounts,
      now: new Date(),
      settings: { loginDomain },
    },
    async enrolAuthenticator(uid) {
      const key = newTotpSecret();
      accounts.enrolAuthenticator(uid, key);
      return key;
    },
    close: () => file.close(),
  };
}
