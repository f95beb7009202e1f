import { SessionState } from '#/account/SessionState';
import { versionRecord } from '#/app/gate/versionRecord';
import { readOne, watchDocument } from '#/data/query';
import type { UserRecord } from '#/model/user';

export { openWriteLine } from '#/data/openWriteLine';
export { emptyStore, prepareStore, reconnectStore, sendAgain, stopSending } from '#/data/store';

export const watchUser = (uid: string) => watchDocument(`users/${uid}`);

/** Not through the phone's own store: while lists arrive it answers seconds later. */
export async function readUserFromServer(uid: string) {
  const { readDocumentPastStore } = await import('#/data/pastStore');
  return { fields: await readDocumentPastStore(`users/${uid}`), fromCache: false };
}

export const makeSession = (person: UserRecord, business: UserRecord) => new SessionState(person, business);

export const readVersion = () =>
  readOne('ayarlar/surum', (id, document, now) => versionRecord.read(id, document, now));
