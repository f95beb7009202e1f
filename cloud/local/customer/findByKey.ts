import type { DocumentStore, StoredDocument } from '#cloud/local/documents/types';

/** The one document, whosever it is, that holds the secret part of a customer's address. */
export function findByKey(
  store: DocumentStore,
  collectionId: string,
  fieldPath: string,
  key: string,
): StoredDocument | undefined {
  if (!key) return undefined;
  const [found] = store.query({
    parent: '',
    query: {
      // Businesses stand at the top; what belongs to one lies below it.
      from: [{ collectionId, allDescendants: collectionId !== 'users' }],
      where: { fieldFilter: { field: { fieldPath }, op: 'EQUAL', value: { stringValue: key } } },
    },
  });
  return found;
}
