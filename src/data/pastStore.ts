import {
  collection,
  getDocs,
  initializeFirestore,
  limit,
  orderBy,
  query,
  where,
} from 'firebase/firestore/lite';
import { cloudApp, databaseServer } from '#/data/cloudApp';
import type { Question, Read } from '#/data/query';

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
