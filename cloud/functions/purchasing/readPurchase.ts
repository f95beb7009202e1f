import { type PurchaseRecord, purchase } from '#/model/purchase';
import { authorLabel, purchasingRights } from '#/model/rights';
import type { Call } from '#cloud/functions/callable';
import type { PurchaseArguments } from '#cloud/functions/purchasing/purchaseStep';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';

export type PurchaseCall = Call<PurchaseArguments>;

/** The purchase that a step is about, and who takes it. */
export async function readPurchase({ args, caller }: PurchaseCall, read: Reader) {
  if (!args.id) throw refusals.badRequest();
  const path = `${caller.root}/satinAlmalar/${args.id}`;
  const order = await read.record(purchase, path);
  if (!order) throw refusals.notFound();
  const { person, business, rights } = caller;
  return {
    path,
    order,
    by: authorLabel(person, business),
    rights: { ...purchasingRights(person, business), isOwner: rights.isOwner },
  };
}

export const wentOnMeanwhile = () =>
  new Refusal('failed-precondition', 'Talep bu adımda değil; sayfayı yenile.');

export function refuseUnlessIn({ durum }: PurchaseRecord, ...states: PurchaseRecord['durum'][]): void {
  if (!states.includes(durum)) throw wentOnMeanwhile();
}
