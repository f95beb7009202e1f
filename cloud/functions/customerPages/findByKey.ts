import type { Database, Query, QueryDocumentSnapshot } from '#cloud/functions/cloud';

/** The one document, whosever it is, that holds the secret part of a customer's address. */
export async function findByKey(
  database: Database,
  collection: 'users' | 'musteriLinkleri' | 'isler' | 'randevular',
  field: string,
  key: string,
): Promise<QueryDocumentSnapshot | undefined> {
  if (!key) return undefined;
  // Businesses stand at the top; what belongs to one lies below it.
  const all: Query =
    collection === 'users' ? database.collection(collection) : database.collectionGroup(collection);
  const { docs } = await all.where(field, '==', key).limit(1).get();
  return docs[0];
}
