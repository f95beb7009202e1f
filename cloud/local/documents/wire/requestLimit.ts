import type { DocumentStore } from '#cloud/local/documents/types';
import { limits } from '#cloud/local/limits';

/**
 * Bytes of one request. Long ones bring what somebody has written without a connection: he has a document among the
 * users, which a sign-in alone, that anybody can make himself, doesn't give.
 */
export const requestLimit = (store: DocumentStore, uid: string | undefined, ofUsers: number): number =>
  uid && store.get(`users/${uid}`) ? ofUsers : limits.request;
