import { supplier } from '#/model/supplier';
import type { Answer } from '#cloud/functions/callable';
import { nextNumber } from '#cloud/functions/numbers/nextNumber';
import { type PurchaseCall, readPurchase, refuseUnlessIn } from '#cloud/functions/purchasing/readPurchase';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';

/** The request becomes an order with a number, at the wholesaler who was chosen in the end. */
export async function orderPurchase(call: PurchaseCall, read: Reader): Promise<Answer> {
  const { args, caller, cloud } = call;
  const { path, order, by, rights } = await readPurchase(call, read);
  if (!rights.seesAccounts) throw refusals.noRight();
  const isRepeated = order.durum === 'siparis' && order.tedarikciId === args.tedarikciId;
  if (isRepeated) return { answer: { siparisNo: order.siparisNo } };
  refuseUnlessIn(order, 'onaylandi');
  const seller = args.tedarikciId
    ? await read.record(supplier, `${caller.root}/tedarikciler/${args.tedarikciId}`)
    : undefined;
  if (!seller) throw new Refusal('not-found', 'Toptancı bulunamadı.');

  const { number, book } = await nextNumber('siparis', caller.root, read);
  const siparisNo = `SP-${String(number).padStart(4, '0')}`;
  const update = {
    durum: 'siparis',
    tedarikciId: seller.id,
    tedarikciAd: seller.ad,
    tedarikciTel: seller.tel,
    siparisNo,
    siparisTarihi: cloud.now,
    siparisVerenAd: by,
    beklenenTarih: args.beklenenTarih === undefined ? null : new Date(args.beklenenTarih),
  };
  return { writes: [book, { path, update }], answer: { siparisNo } };
}
