import { staffMovement } from '#/model/staffMovement';
import { cancelOffset } from '#cloud/functions/money/offset';
import { trigger } from '#cloud/functions/trigger';

/** An offset that is taken off a member's account puts the cash back into his hands. */
export const followStaffMovement = trigger({
  name: 'cariIzle',
  documents: 'users/{business}/personelHareketleri/{id}',
  repeats: 'anew',
  async run({ path, business, documentId }, read) {
    const entry = await read.record(staffMovement, path);
    if (entry?.tur !== 'mahsup' || !entry.iptal) return undefined;
    const writes = await cancelOffset(`users/${business}`, documentId, entry.iptal, read);
    return writes.length > 0 ? { writes } : undefined;
  },
});
