import { store } from '#/data/store';
import { commitWrites } from '#/data/writeBatch';

/**
 * Before the client sends the first change it opens a stream for writes, in three steps that each wait behind the lists.
 * On a new phone these are thousands of records, and the change took ten seconds to leave. So somebody who has just
 * signed in has the stream opened by a change that changes nothing, before the first list is asked for; it stays open for
 * a minute.
 */
export function openWriteStream(uid: string): void {
  commitWrites(store, [{ path: `users/${uid}/bildirimJetonlari/yok`, delete: true }]).catch(() => {});
}
