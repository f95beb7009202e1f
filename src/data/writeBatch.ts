import {
  arrayRemove,
  arrayUnion,
  deleteField,
  doc,
  type Firestore,
  getDocFromCache,
  getDocFromServer,
  increment,
  serverTimestamp,
  writeBatch,
} from 'firebase/firestore';
import { cloudFailure } from '#/data/cloudFailure';
import { isMap } from '#/model/record';
import { FieldChange, type Fields, type Write } from '#/model/writes';
import { randomHex } from '#/platform/random';

/** The client's own functions, or those of the same names of its light variant. */
interface Client<Reference> {
  at(path: string): Reference;
  batch: {
    set(reference: Reference, fields: Fields, options?: { merge: boolean }): unknown;
    update(reference: Reference, fields: Fields): unknown;
    delete(reference: Reference): unknown;
    commit(): Promise<void>;
  };
  serverTimestamp(): unknown;
  increment(by: number): unknown;
  deleteField(): unknown;
  arrayUnion(...values: unknown[]): unknown;
  arrayRemove(...values: unknown[]): unknown;
}

/** All writes take effect together or not at all. */
export function commitThrough<Reference>(client: Client<Reference>, writes: readonly Write[]): Promise<void> {
  const toClient = (value: unknown): unknown => {
    if (value instanceof FieldChange) {
      switch (value.kind) {
        case 'serverTime':
          return client.serverTimestamp();
        case 'plus':
          return client.increment(value.value as number);
        case 'removed':
          return client.deleteField();
        case 'union':
          return client.arrayUnion(...(value.value as unknown[]).map(toClient));
        case 'without':
          return client.arrayRemove(...(value.value as unknown[]).map(toClient));
      }
    }
    if (Array.isArray(value)) return value.map(toClient);
    return isMap(value) ? mapToClient(value) : value;
  };
  const mapToClient = (fields: Fields): Fields =>
    Object.fromEntries(Object.entries(fields).map(([key, value]) => [key, toClient(value)]));
  /**
   * A lost answer makes the client send a batch again, and the server recognises it by its content. Two payments
   * of 100 lira, or a price that is put back to what it was, must not look like something sent twice: so every
   * change carries a mark of its own, the removal of a field that no document has.
   */
  const changesToClient = (fields: Fields): Fields => ({
    ...mapToClient(fields),
    [`_${randomHex(16)}`]: client.deleteField(),
  });

  const { batch } = client;
  for (const write of writes) {
    const reference = client.at(write.path);
    if ('set' in write) batch.set(reference, mapToClient(write.set));
    else if ('merge' in write) batch.set(reference, changesToClient(write.merge), { merge: true });
    else if ('update' in write) batch.update(reference, changesToClient(write.update));
    else batch.delete(reference);
  }
  return batch.commit();
}

/**
 * This phone's lists show the writes at once. What the client finds wrong by itself fails like a refusal of the
 * server.
 */
export async function commitWrites(store: Firestore, writes: readonly Write[]): Promise<void> {
  const marks = { serverTimestamp, increment, deleteField, arrayUnion, arrayRemove };
  await commitThrough({ at: (path) => doc(store, path), batch: writeBatch(store), ...marks }, writes);
}

export interface Found {
  fields: Fields | null;
  /** The phone itself still has changes of this document to send. */
  isWaiting: boolean;
}

/** As the phone has it, with what it still has to send laid over it, or as the server has it. */
export async function findDocument(
  store: Firestore,
  path: string,
  where: 'phone' | 'server',
): Promise<Found> {
  try {
    const found = await (where === 'phone' ? getDocFromCache : getDocFromServer)(doc(store, path));
    return { fields: found.data() ?? null, isWaiting: found.metadata.hasPendingWrites };
  } catch (error) {
    // The client's way to say that the phone has no copy.
    if (where === 'phone' && cloudFailure(error)?.code === 'unavailable')
      return { fields: null, isWaiting: false };
    throw error;
  }
}
