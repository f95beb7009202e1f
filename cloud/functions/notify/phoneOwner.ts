import type { StoredDate } from '#/model/record';
import type { Write } from '#/model/writes';
import { trigger } from '#cloud/functions/trigger';

/**
 * A phone belongs to whoever registered it last. When somebody else left it without signing out, his messages
 * would go on appearing there.
 */
export const phoneOwner = trigger({
  name: 'telefonSahibi',
  documents: 'users/{business}/bildirimJetonlari/{id}',
  repeats: 'anew',
  async run({ documentId: token, business: uid, before, after }, read, { now }) {
    if (before || !after) return undefined;
    const path = `telefonlar/${token}`;
    const known = await read.document(path);
    if (known?.uid === uid) return undefined;
    const forget = (loser: unknown): Write => ({
      path: `users/${loser}/bildirimJetonlari/${token}`,
      delete: true,
    });
    if (known && (known.zaman as StoredDate).toDate() > now) return { writes: [forget(uid)] };
    const kept: Write = { path, set: { uid, zaman: now } };
    return { writes: known ? [kept, forget(known.uid)] : [kept] };
  },
});
