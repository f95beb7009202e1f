import {
  disableNetwork,
  doc,
  enableNetwork,
  getDocFromCache,
  initializeFirestore,
  persistentLocalCache,
  persistentMultipleTabManager,
  waitForPendingWrites,
} from 'firebase/firestore';
import { cloudApp, databaseServer } from '#/data/cloudApp';
import { localCloud } from '#/platform/deployment';

const local = localCloud();

/** The phone's copy of the documents: it reads and writes without a connection. One tab keeps the line for all. */
export const store = initializeFirestore(cloudApp, {
  localCache: persistentLocalCache({ tabManager: persistentMultipleTabManager() }),
  ...databaseServer,
});

/** Completes when the server has every write of this phone. */
export const awaitStorePendingWrites = () => waitForPendingWrites(store);

/** Completes when the phone has worked off its own lists; until then no answer says anything of the server. */
export const storeIsFree = () =>
  getDocFromCache(doc(store, 'ayarlar/surum')).then(
    () => {},
    () => {},
  );

/** After a long outage the client waits up to a minute before it tries again; this makes it try now. */
export async function reconnectStore(): Promise<void> {
  await disableNetwork(store);
  await enableNetwork(store);
}

let isSending = true;

/**
 * What is still on the phone stays there until `sendAgain`: the hosted cloud refuses for good what comes from an outdated
 * sign-in. The server of one's own business leaves it on the phone by itself.
 */
export async function stopSending(): Promise<void> {
  if (local) return;
  isSending = false;
  await disableNetwork(store);
}

export async function sendAgain(): Promise<void> {
  if (isSending) return;
  isSending = true;
  await enableNetwork(store);
}
