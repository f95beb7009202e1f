import {
  arrayRemove,
  arrayUnion,
  collection,
  deleteField,
  doc,
  getDoc,
  getDocs,
  increment,
  initializeFirestore,
  limit,
  orderBy,
  query,
  serverTimestamp,
  where,
  writeBatch,
} from 'firebase/firestore/lite';
import { cloudApp, databaseServer } from '#/data/cloudApp';
import { currentUserUid } from '#/data/currentUserUid';
import type { Question, Read } from '#/data/query';
import { newReceipt, outcomeOf, withReceipt } from '#/data/receipt';
import { store } from '#/data/store';
import { commitThrough, findDocument } from '#/data/writeBatch';
import type { Fields, Write } from '#/model/writes';

const server = initializeFirestore(cloudApp, databaseServer);

export async function readPastStore<T>(
  { path, filters = [], order, limit: most }: Question,
  read: Read<T>,
): Promise<T[]> {
  const question = query(
    collection(server, path),
    ...filters.map(([field, comparison, value]) => where(field, comparison, value)),
    ...(order ? [order.startsWith('-') ? orderBy(order.slice(1), 'desc') : orderBy(order)] : []),
    ...(most ? [limit(most)] : []),
  );
  const now = new Date();
  return (await getDocs(question)).docs.map((document) => read(document.id, document.data(), now));
}

/** Undefined when there is none. */
export const readDocumentPastStore = async (path: string): Promise<Fields | undefined> =>
  (await getDoc(doc(server, path))).data();

/**
 * For hundreds of documents at once, with a connection only. The phone's own queue stores a whole batch anew for each
 * document in it: 480 kept a computer busy for five seconds. What was written comes back with the live lists.
 */
export async function commitPastStore(writes: readonly Write[]): Promise<void> {
  const marks = { serverTimestamp, increment, deleteField, arrayUnion, arrayRemove };
  const client = { at: (path: string) => doc(server, path), batch: writeBatch(server), ...marks };
  const receipt = newReceipt(currentUserUid.get());
  try {
    await commitThrough(client, withReceipt(writes, receipt));
  } catch (error) {
    // The answer alone may have been lost.
    if ((await outcomeOf(receipt, (path, where) => findDocument(store, path, where))) === 'saved') return;
    console.error('Yazma hatası: ', error);
    throw error;
  }
}
