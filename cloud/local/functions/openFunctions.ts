import { callables, dailies, triggers } from '#cloud/functions/all';
import type { Accounts, Cloud, Files } from '#cloud/functions/cloud';
import type { DatabaseFile } from '#cloud/local/databaseFile';
import { openServerDatabase, serverFieldValues } from '#cloud/local/documents/database';
import { openMoment } from '#cloud/local/documents/moment';
import { quietWriter } from '#cloud/local/documents/quietWriter';
import type { DocumentStore } from '#cloud/local/documents/types';
import { startDailyClock } from '#cloud/local/functions/dailyClock';
import { functionsRoute } from '#cloud/local/functions/route';
import { startTriggers } from '#cloud/local/functions/triggerQueue';
import type { SignedIn } from '#cloud/local/signedIn';

export interface FunctionsOptions {
  file: DatabaseFile;
  store: DocumentStore;
  accounts: Accounts;
  filesAt: (address: string) => Files;
  verifyToken: (token: string) => SignedIn | undefined;
  settings: Cloud['settings'];
}

/** Functions, triggers and daily work of the cloud, run by this server itself. */
export function openFunctions({ file, store, accounts, filesAt, verifyToken, settings }: FunctionsOptions) {
  const writeQuietly = quietWriter(store, file);
  const cloudAt = (now: Date, by = '', address = ''): Cloud => ({
    database: openServerDatabase(store, { by }),
    openMoment: () => openMoment(store),
    fieldValues: serverFieldValues,
    accounts,
    files: filesAt(address),
    // No messaging service carries anything out of this machine: messages stay in `gidenKutusu`.
    messages: { deliver: async () => [] },
    writeQuietly,
    now,
    settings,
  });
  const queue = startTriggers(file, store, triggers, cloudAt);
  const clock = startDailyClock(file, dailies, () => cloudAt(new Date()));
  return {
    route: functionsRoute({
      callables,
      verifyToken,
      cloudFor: (by, address) => cloudAt(new Date(), by, address),
    }),
    /** Until everything that follows from the writes so far has happened. */
    idle: queue.idle,
    doDailyWork: clock.look,
    async stop() {
      await clock.stop();
      await queue.stop();
    },
  };
}
