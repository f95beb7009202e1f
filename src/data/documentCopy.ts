import { preferenceKeys, removePreference } from '#/platform/preferences';
import { randomHex } from '#/platform/random';

/**
 * Whether changes wait to be sent in the copy of the documents: those of one person, or whoever made them. What can't be
 * told counts as waiting.
 */
export async function changesWait(databaseName: string, uid?: string | null): Promise<boolean> {
  try {
    const known = await indexedDB.databases();
    if (!known.some(({ name }) => name === databaseName)) return false;
    const opening = indexedDB.open(databaseName);
    // Another tab has just removed it. Opening would make an empty one, which the client couldn't use.
    opening.onupgradeneeded = () => opening.transaction!.abort();
    const database = await answerOf(opening);
    // A client of a newer version would find its way barred, and work without a copy.
    database.onversionchange = () => database.close();
    try {
      const changes = database.transaction('mutations').objectStore('mutations');
      // By person, then by number.
      const ofPerson = uid && IDBKeyRange.bound([uid], [uid, Number.POSITIVE_INFINITY]);
      const count = ofPerson ? changes.index('userMutationsIndex').count(ofPerson) : changes.count();
      return (await answerOf(count)) > 0;
    } finally {
      database.close();
    }
  } catch (error) {
    if ((error as DOMException).name === 'AbortError') return false;
    console.error('Bekleyen değişikliklere bakılamadı: ', error);
    return true;
  }
}

const answerOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

const turnKey = 'kopyaSilindi';
let turn: string | null = null;

/** Whether another tab has removed the copy since this one looked last. */
export function missedTurn(): boolean {
  const before = turn;
  turn = localStorage.getItem(turnKey);
  return turn !== before;
}

/**
 * All tabs hear that nobody is signed in any more. Only the first one may remove the copy: a late one would take it from
 * whoever has signed in meanwhile.
 */
export function takesTurn(): boolean {
  if (localStorage.getItem(turnKey) !== turn) return false;
  turn = randomHex(8);
  localStorage.setItem(turnKey, turn);
  return true;
}

const openTab = 'acikSekme';

/**
 * The client takes a tab that was ended without a word for an open one, for half an hour, and follows its lists too: the
 * next opening showed nothing for up to 24 seconds. Each tab holds a lock from its start, so one can tell that it is
 * alone. Without TLS there are no locks, and a tab that sleeps can't be told from one that has gone.
 */
export async function forgetGoneTabs(): Promise<void> {
  const locks = globalThis.navigator?.locks;
  if (!locks) return;
  await new Promise<void>((held) => {
    const untilClosed = () => new Promise<void>(() => held());
    locks.request(openTab, { mode: 'shared' }, untilClosed).catch(() => held());
  });
  const { held = [] } = await locks.query();
  if (held.filter(({ name }) => name === openTab).length !== 1) return;
  for (const key of Object.keys(localStorage)) {
    if (key.startsWith('firestore_clients_')) localStorage.removeItem(key);
  }
}

/** Beginnings of the keys that say which lists have come whole: of an emptied copy they would say that all is gone. */
const notes = ['listeGeldi_', 'teklifToplami_'];

export async function forgetNotesOfCopy(): Promise<void> {
  const keys = await Promise.all(notes.map(preferenceKeys));
  await Promise.all(keys.flat().map(removePreference));
  // The client's own, by which its tabs tell each other what they have loaded. It leaves them behind.
  for (const key of Object.keys(localStorage)) {
    if (key.startsWith('firestore_targets_')) localStorage.removeItem(key);
  }
}
