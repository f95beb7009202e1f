import { collection } from '#/model/collection';
import { supplierMovement } from '#/model/supplierMovement';
import { trigger } from '#cloud/functions/trigger';

/** A customer's card on a wholesaler's terminal pays the business's debt there. */
export const followCollection = trigger({
  name: 'tahsilatIzle',
  documents: 'users/{business}/tahsilatlar/{id}',
  repeats: 'anew',
  async run({ path, business, documentId }, read, { now }) {
    const paid = await read.record(collection, path);
    if (!paid || paid.iptal || paid.yontem !== 'Toptancı POS' || !paid.tedarikciId) return undefined;
    const posPath = `users/${business}/tedarikciHareketleri/pos_${documentId}`;
    if (await read.document(posPath)) return undefined;
    const { tedarikciId, tutar, musteriAd, tarih } = paid;
    const aciklama = `Müşteri kartı · ${musteriAd}`;
    const movement = { ...supplierMovement.read('', {}, now), tedarikciId, tur: 'pos' as const, tutar };
    return { writes: [{ path: posPath, set: supplierMovement.whole({ ...movement, aciklama, tarih }) }] };
  },
});
