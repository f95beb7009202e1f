import {
  clearIndexedDbPersistence,
  disableNetwork,
  doc,
  enableNetwork,
  getDocFromCache,
  initializeFirestore,
  persistentLocalCache,
  persistentMultipleTabManager,
  persistentSingleTabManager,
  terminate,
  waitForPendingWrites,
} from 'firebase/firestore';
import { cloudApp, databaseServer } from '#/data/cloudApp';
import { within } from '#/data/cloudFailure';
import { currentUserUid } from '#/data/currentUserUid';
import { changesWait, forgetGoneTabs, forgetNotesOfCopy, missedTurn, takesTurn } from '#/data/documentCopy';
import { cloudProject, localCloud } from '#/platform/deployment';
import { isPhone } from '#/platform/isPhone';

const local = localCloud();
const copy = `firestore/${cloudApp.name}/${cloudProject.projectId}/main`;

const openStore = () =>
  initializeFirestore(cloudApp, {
    localCache: persistentLocalCache({
      // A phone has one window. Looking for others, the client took the one that the phone had ended for open, and
      // followed its lists before its own.
      tabManager: isPhone()
        ? persistentSingleTabManager({ forceOwnership: true })
        : persistentMultipleTabManager(),
      // Above this it clears away one record after the other, and answers nothing meanwhile. A business comes to 100 MB
      // in fourteen years.
      cacheSizeBytes: 400e6,
    }),
    ...databaseServer,
  });

/** The phone's copy of the documents: it reads and writes without a connection. One tab keeps the line for all. */
export let store = openStore();

let emptied = isPhone() ? Promise.resolve() : forgetGoneTabs();

let isLeft = Promise.resolve(true);

/** Somebody has signed in; the last person's documents may just be on their way out. */
export async function prepareStore(): Promise<void> {
  await emptied;
  // Another tab was quicker, and this one never heard that nobody was signed in.
  if (!isPhone() && missedTurn()) await renewClient();
  // Once the client is asked for lists, the answer stands behind them all.
  isLeft = changesWait(copy);
}

/**
 * Nobody is signed in any more. Whoever sits down next at a computer could read the whole business with the browser's
 * own means; a phone's copy is out of his reach. While anybody's changes wait to be sent, the copy stays.
 */
export function emptyStore(): void {
  if (isPhone()) return;
  const isFirstTab = takesTurn();
  emptied = emptied.then(() => removeDocuments(isFirstTab));
}

async function removeDocuments(isFirstTab: boolean): Promise<void> {
  // What was entered a moment ago gets there only when the client has worked off its lists. One that another tab has
  // ended never answers.
  await within(isFirstTab ? 60 : 3, storeHasAnswered()).catch(() => {});
  if (await changesWait(copy)) return;
  await renewClient(async () => {
    if (!isFirstTab || (await changesWait(copy))) return;
    await forgetNotesOfCopy();
    await clearIndexedDbPersistence(store);
  });
}

/** Removing the copy ends the clients of all tabs, so each needs a new one. */
async function renewClient(between?: () => Promise<void>): Promise<void> {
  try {
    await terminate(store);
    await between?.();
  } catch (error) {
    console.error('Kayıtların kopyası silinemedi: ', error);
  } finally {
    store = openStore();
  }
}

/**
 * Whether something that this person saved waits to be sent. What was saved a moment ago is in the queue only when the
 * client has worked off its lists.
 */
export async function ownChangesWait(): Promise<boolean> {
  await storeHasAnswered();
  return changesWait(copy, currentUserUid.get());
}

/**
 * Completes when the server has all that this person saved. The client alone would wait for some of the others who used
 * this phone too, and their changes stay until they sign in again.
 */
export async function awaitStorePendingWrites(): Promise<void> {
  if (!(await ownChangesWait())) return;
  const sent = waitForPendingWrites(store);
  sent.catch(() => {});
  // They may have gone just before the client looked: then it waits for the others'.
  if (await ownChangesWait()) await sent;
}

/** Whether anybody's changes waited when this person signed in, or the application was opened, and still do. */
export async function earlierChangesWait(): Promise<boolean> {
  if (await isLeft) isLeft = changesWait(copy);
  return isLeft;
}

/** Completes when the phone has worked off its own lists; until then no answer says anything of the server. */
export const storeHasAnswered = () =>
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
