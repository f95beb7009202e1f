import { SessionState } from '#/account/SessionState';
import { versionRecord } from '#/app/gate/versionRecord';
import { readOne, watchDocument } from '#/data/query';
import type { UserRecord } from '#/model/user';

export { openWriteStream } from '#/data/line/openWriteStream';
export { emptyStore, prepareStore, reconnectStore, sendAgain, stopSending } from '#/data/store';

export const watchUser = (uid: string) => watchDocument(`users/${uid}`);

export async function readUserFromServer(uid: string) {
  const fields = await readOne(`users/${uid}`, (_, document) => document, 'server');
  return { fields: fields ?? undefined, fromCache: false };
}

/** While lists arrive, the phone's own store answers seconds later. */
export const readUserPastStore = async (uid: string) =>
  (await import('#/data/line/pastStore')).readDocumentPastStore(`users/${uid}`);

export const makeSession = (person: UserRecord, business: UserRecord) => new SessionState(person, business);

export const readVersion = () =>
  readOne('ayarlar/surum', (id, document, now) => versionRecord.read(id, document, now));
