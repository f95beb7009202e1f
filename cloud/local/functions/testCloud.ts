import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { onTestFinished } from 'vitest';
import { serverMessageFromDetails } from '#/kit/text/serverMessage';
import type { Fields, Write } from '#/model/writes';
import { loginDomain } from '#/platform/deployment';
import { triggers as allTriggers } from '#cloud/functions/all';
import type { Callable } from '#cloud/functions/callable';
import type { Cloud } from '#cloud/functions/cloud';
import { Refusal } from '#cloud/functions/refusal';
import type { DocumentEvent, Trigger } from '#cloud/functions/trigger';
import { openAccounts } from '#cloud/local/auth/openAccounts';
import type { Built } from '#cloud/local/demo/buildBusiness';
import { plant } from '#cloud/local/demo/plant';
import { openServerDatabase, serverFieldValues } from '#cloud/local/documents/database';
import { openMoment } from '#cloud/local/documents/moment';
import { readableFields } from '#cloud/local/documents/plainValues';
import { quietWriter } from '#cloud/local/documents/quietWriter';
import { openDocumentStore } from '#cloud/local/documents/store';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import { openFileStore } from '#cloud/local/files/fileStore';
import { serverFiles } from '#cloud/local/files/serverFiles';
import { startTriggers } from '#cloud/local/functions/triggerQueue';

/**
 * A cloud in memory that holds this business, for tests of functions and triggers:
 *
 *     const cloud = await openTestCloud(buildBusiness({ owner: 'patron', team: [ali] }));
 *     await cloud.call(staffDepartments, 'patron', { uid: 'ali', departmanlar: ['depo'] });
 *     expect(cloud.stored('users/ali')).toMatchObject({ departmanlar: ['depo'] });
 */
export async function openTestCloud(built: Built, { triggers = allTriggers as readonly Trigger[] } = {}) {
  const file = new Database(':memory:');
  const folder = mkdtempSync(join(tmpdir(), 'files-'));
  const store = openDocumentStore(file);
  const fileStore = openFileStore(file, folder, Date.now);
  const files = serverFiles(fileStore, 'http://dosyalar.test');
  const { accounts } = openAccounts(file, { secret: 'test' });
  await plant(built, { store, accounts });

  const writeQuietly = quietWriter(store, file);
  const cloudAt = (now: Date, by = ''): Cloud => ({
    database: openServerDatabase(store, { by }),
    openMoment: () => openMoment(store),
    fieldValues: serverFieldValues,
    accounts,
    files,
    messages: { deliver: async () => [] },
    writeQuietly,
    now,
    settings: { loginDomain, supportPhone: '908500000000' },
  });
  const events: (() => Promise<void>)[] = [];
  const watched = triggers.map((trigger) => ({
    ...trigger,
    handle(event: DocumentEvent, cloud: Cloud) {
      events.push(() => trigger.handle(event, cloud));
      return trigger.handle(event, cloud);
    },
  }));
  const queue = startTriggers(file, store, watched, cloudAt);
  onTestFinished(async () => {
    await queue.stop();
    file.close();
    rmSync(folder, { recursive: true, force: true });
  });

  const documentsIn = (collection: string) => {
    const parent = collection.slice(0, Math.max(collection.lastIndexOf('/'), 0));
    const from = [{ collectionId: collection.slice(collection.lastIndexOf('/') + 1) }];
    return store.query({ parent, query: { from } }).map((document) => readableFields(document.fields));
  };

  return {
    store,
    accounts,
    files,
    cloudAt,
    /** "now" of the next calls. */
    now: new Date(),
    /** Calls as this person, "" as nobody, and waits for what follows. An administrator has his second factor. */
    async call({ handle }: Callable, uid: string, data: Fields, secondFactor: 'totp' | null = 'totp') {
      const caller = uid
        ? { uid, signedInAt: this.now.getTime() / 1000, secondFactor: secondFactor ?? undefined }
        : undefined;
      try {
        return await handle({ data, caller, device: '10.0.0.7' }, cloudAt(this.now, uid));
      } catch (error) {
        const { message } = error as Error;
        if (error instanceof Refusal && serverMessageFromDetails(message) !== message) {
          throw new Error(`The phone would not show this sentence: ${message}`);
        }
        throw error;
      } finally {
        await queue.idle();
      }
    },
    /** Writes as this person's phone, past the access rules, and waits for what follows. */
    async write(by: string, ...writes: Write[]) {
      store.commit(writes.map(wireWrite), { by });
      await queue.idle();
    },
    /**
     * Lets every event so far arrive twice more, in the wrong order. Gives the documents that came out different:
     * there should be none.
     */
    async repeatEvents(): Promise<string[]> {
      const changed = new Set<string>();
      const stop = store.onCommit(({ changes }) => {
        for (const { path, before, after } of changes) {
          if (JSON.stringify(before?.fields) !== JSON.stringify(after?.fields)) changed.add(path);
        }
      });
      for (const repeat of [...events].reverse()) await repeat();
      for (const repeat of [...events]) await repeat();
      await queue.idle();
      stop();
      return [...changed];
    },
    /** As after a disk fault: the file is still known, and its bytes are gone. */
    loseBytes: (name: string) => rmSync(join(folder, fileStore.get(name)!.bytes)),
    stored(path: string): Fields | undefined {
      const document = store.get(path);
      return document && readableFields(document.fields);
    },
    documentsIn,
    /** All push messages so far, also those that no phone took. */
    messages: () => documentsIn('gidenKutusu').map(({ uid, baslik, hedef }) => ({ uid, baslik, hedef })),
  };
}
