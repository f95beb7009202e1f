/*
 * Offers the steps of a purchase as one callable and hands each call to the function for its step.
 * The arguments are checked against one table, `sent`, from which their type is derived as well.
 * `may` lets in whoever sees purchases at all; finer rights and the state of the purchase are left
 * to the step functions.
 */
import { purchasingRights } from '#/model/rights';
import { callable } from '#cloud/functions/callable';
import { type Argument, given } from '#cloud/functions/given';
import { createPurchase } from '#cloud/functions/purchasing/createPurchase';
import { cancelPurchase, closePurchase, decidePurchase } from '#cloud/functions/purchasing/decidePurchase';
import { orderPurchase } from '#cloud/functions/purchasing/orderPurchase';
import { receivePurchase } from '#cloud/functions/purchasing/receivePurchase';
import { refusals } from '#cloud/functions/refusal';

/** Milliseconds, or the text that older phones write. */
const givenMoment: Argument<number> = {
  take(sent) {
    // Only numbers and texts are tried: `new Date(null)` would pass as the first moment of 1970.
    // Anything else, like a text that is no date, ends as NaN and is refused.
    const time = typeof sent === 'number' || typeof sent === 'string' ? new Date(sent).getTime() : Number.NaN;
    if (Number.isNaN(time)) throw refusals.badRequest();
    return time;
  },
};
/**
 * Quantities may be fractions, but a typed price is a whole number.
 */
const wanted = given.map({
  stokId: given.id,
  miktar: given.decimal,
  birimFiyat: given.optional(given.whole),
});
const arrived = given.map({ gelen: given.decimal, hasarli: given.decimal });

/**
 * One table serves all seven steps, so everything but `islem` is optional here, and a step has to
 * refuse by itself when something it needs is absent.
 */
const sent = {
  islem: given.oneOf(['olustur', 'onayla', 'reddet', 'iptal', 'siparis', 'kabul', 'kapat']),
  id: given.optional(given.id),
  kalemler: given.optional(given.listOf(wanted)),
  toptanciyaAyir: given.optional(given.truth),
  not: given.optional(given.text),
  neden: given.optional(given.text),
  sebep: given.optional(given.text),
  tedarikciId: given.optional(given.id),
  beklenenTarih: given.optional(givenMoment),
  gelenler: given.optional(given.listOf(arrived)),
  /** How many deliveries the phone knew of when this one was counted. */
  kabulSayisi: given.optional(given.whole),
};
/**
 * Follows `sent` by itself: a new argument there appears here with the type its `take` returns.
 */
export type PurchaseArguments = { [K in keyof typeof sent]: ReturnType<(typeof sent)[K]['take']> };

/** All steps of a purchase, from what is missing on the shelf to the goods that came. */
export const purchaseStep = callable({
  name: 'satinAlmaIslem',
  seconds: 60,
  arguments: sent,
  may: ({ person, business }) => purchasingRights(person, business).seesPurchases,
  async run(call, read) {
    // Needs no default, since `given.oneOf` admits just these seven; a step added there needs its
    // case here.
    switch (call.args.islem) {
      case 'olustur':
        return createPurchase(call, read);
      case 'onayla':
      case 'reddet':
        return decidePurchase(call, read);
      case 'iptal':
        return cancelPurchase(call, read);
      case 'siparis':
        return orderPurchase(call, read);
      case 'kabul':
        return receivePurchase(call, read);
      case 'kapat':
        return closePurchase(call, read);
    }
  },
});
