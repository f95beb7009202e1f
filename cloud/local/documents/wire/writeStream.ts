import type { DocumentStore, WireWrite } from '#cloud/local/documents/types';
import { batchOf } from '#cloud/local/documents/wire/batchOf';
import { commitOnce, type StreamPast } from '#cloud/local/documents/wire/commitOnce';
import { commitAnswer } from '#cloud/local/documents/wire/outgoing';
import type { Outlet, Stream } from '#cloud/local/documents/wire/session';
import { type Guard, toldOf } from '#cloud/local/rules/guard';
import { isHeldBack } from '#cloud/local/rules/isHeldBack';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

/** The client only wants one that isn't empty. */
const streamToken = Buffer.from('1').toString('base64');

/** A client's batches, answered one by one in their order. The first refusal ends the stream. */
export function openWriteStream(
  { store, guard }: { store: DocumentStore; guard: Guard },
  outlet: Outlet,
  by: SignedIn | undefined,
): Stream {
  let isOpen = false;
  const past: StreamPast = { hasRedone: false };
  return {
    receive(message) {
      const writes = batchOf(Object(message).writes ?? []);
      if (!isOpen) {
        isOpen = true;
        outlet.send({ streamId: '1', streamToken });
      } else if (writes.length > 0) {
        // Without writes it is the client's good-bye.
        const { result, whenRead } = commit(writes);
        outlet.send({ streamToken, ...commitAnswer(result) }, whenRead);
      }
    },
    end() {},
  };

  function commit(writes: WireWrite[]) {
    try {
      return commitOnce(store, guard, writes, by, past);
    } catch (failure) {
      const error = toldOf(failure, guard, by);
      if (error instanceof StatusError) {
        // "Refused" would make the client throw the batch away. So it keeps it, and all behind it, and comes back.
        if (error.status === 'PERMISSION_DENIED' && isHeldBack(store, by))
          throw new StatusError('UNAVAILABLE', 'This person may not write for now.');
        throw error;
      }
      console.error('A batch could not be written:', error);
      // The client repeats what fails on our side for ever, and everything behind it waits. That is right for
      // a full disk, but one batch that we can't digest must not lock up a phone.
      const isDisk = String((error as { code?: unknown }).code).startsWith('SQLITE_');
      throw new StatusError(isDisk ? 'UNAVAILABLE' : 'INVALID_ARGUMENT', 'The batch could not be written.');
    }
  }
}
