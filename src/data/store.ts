import {
  connectFirestoreEmulator,
  disableNetwork,
  doc,
  enableNetwork,
  getDocFromCache,
  initializeFirestore,
  persistentLocalCache,
  persistentMultipleTabManager,
  waitForPendingWrites,
} from 'firebase/firestore';
import { cloudApp } from '#/data/cloudApp';
import { localCloud } from '#/platform/deployment';

/** The phone's copy of the documents: it reads and writes without a connection. One tab keeps the line for all. */
export const store = initializeFirestore(cloudApp, {
  localCache: persistentLocalCache({ tabManager: persistentMultipleTabManager() }),
});

const local = localCloud();
if (local) {
  const { hostname, port } = new URL(local);
  connectFirestoreEmulator(store, hostname, Number(port || 80));
}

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
