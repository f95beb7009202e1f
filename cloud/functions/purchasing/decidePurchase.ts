import type { Answer } from '#cloud/functions/callable';
import { type PurchaseCall, readPurchase, refuseUnlessIn } from '#cloud/functions/purchasing/readPurchase';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';

export async function decidePurchase(call: PurchaseCall, read: Reader): Promise<Answer> {
  const { path, order, by, rights } = await readPurchase(call, read);
  if (!rights.isManager) throw refusals.noRight();
  const { islem, sebep = '' } = call.args;
  const durum = islem === 'onayla' ? 'onaylandi' : 'red';
  if (order.durum === durum) return {};
  refuseUnlessIn(order, 'onayda');
  if (order.isteyenUid === call.caller.uid && !rights.isOwner) {
    throw new Refusal('permission-denied', 'Kendi talebini onaylayamazsın.');
  }
  const reason = durum === 'red' ? { redSebep: sebep.trim() } : {};
  return { writes: [{ path, update: { durum, onaylayanAd: by, ...reason } }] };
}

export async function cancelPurchase(call: PurchaseCall, read: Reader): Promise<Answer> {
  const { path, order, rights } = await readPurchase(call, read);
  if (!rights.seesAccounts && order.isteyenUid !== call.caller.uid) throw refusals.noRight();
  if (order.durum === 'iptal') return {};
  if (order.durum === 'kismen') {
    throw new Refusal('failed-precondition', 'Mal gelmeye başlamış; siparişi eksikle kapat.');
  }
  refuseUnlessIn(order, 'onayda', 'onaylandi', 'siparis');
  // Its debt would stay, and nobody could take its goods in any more.
  if (order.faturaId) {
    throw new Refusal(
      'failed-precondition',
      'Bu siparişin faturası girilmiş; mal gelmeyecekse siparişi eksikle kapat.',
    );
  }
  const reason = call.args.sebep?.trim();
  if (!reason) throw new Refusal('invalid-argument', 'İptal sebebini yaz.');
  return { writes: [{ path, update: { durum: 'iptal', iptalSebep: reason } }] };
}

/** Nobody waits any longer for what hasn't come. */
export async function closePurchase(call: PurchaseCall, read: Reader): Promise<Answer> {
  const { path, order, by, rights } = await readPurchase(call, read);
  if (!rights.seesAccounts) throw refusals.noRight();
  if (order.durum === 'tamam' && order.eksikKapandi) return {};
  refuseUnlessIn(order, 'kismen', ...(order.faturaId ? (['siparis'] as const) : []));
  return { writes: [{ path, update: { durum: 'tamam', eksikKapandi: true, kapatanAd: by } }] };
}
