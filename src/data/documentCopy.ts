import { preferenceKeys, removePreference } from '#/platform/preferences';
import { randomHex } from '#/platform/random';

/**
 * Whether changes wait to be sent in a browser's copy of the documents, whoever made them: the database client tells
 * only of the person who is signed in. What can't be told counts as waiting.
 */
export async function changesWait(databaseName: string): Promise<boolean> {
  try {
    const known = await indexedDB.databases();
    if (!known.some(({ name }) => name === databaseName)) return false;
    const opening = indexedDB.open(databaseName);
    // Another tab has just removed it. Opening would make an empty one, which the client couldn't use.
    opening.onupgradeneeded = () => opening.transaction!.abort();
    const database = await answerOf(opening);
    try {
      return (await answerOf(database.transaction('mutations').objectStore('mutations').count())) > 0;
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
