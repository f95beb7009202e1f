import { clamp } from '#/kit/text/clamp';
import { formatLira } from '#/kit/text/money';
import { afterDiscount, type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { type UserRecord, vatChoiceOf } from '#/model/user';
import { usualVatOn } from '#/model/vat';

/** Of a price without VAT. The invoice may say otherwise. */
export const usualVat = (sale: QuoteRecord) => usualVatOn(quoteNetTotal(sale));

/**
 * What a sale costs its customer: the price, and with the invoice the VAT that it adds. Who pays VAT before that owes
 * just what he has paid of it. Nothing is stored for him, so a payment that is cancelled leaves no VAT behind.
 */
export function quoteOwed(one: QuoteRecord): number {
  const price = quoteNetTotal(one);
  if (one.faturaNo.trim()) return price + one.faturaKdv;
  return one.fiyatKdv === 'haric' ? clamp(one.odenen, price, price + usualVat(one)) : price;
}
/** The part of it that doesn't stand in the price. */
export const addedVat = (sale: QuoteRecord) => quoteOwed(sale) - quoteNetTotal(sale);

/** Only a sale can be owed for. */
export const quoteOpenBalance = (one: QuoteRecord) =>
  one.durum === 'kabul' ? afterDiscount(quoteOwed(one), one.odenen) : 0;

/** What its customer may pay now: while no invoice asks for it, VAT ahead. */
export function mostToPay(sale: QuoteRecord, business: Pick<UserRecord, 'fiyatKdv'>): number {
  const paysAhead = vatChoiceOf(sale, business) === 'haric' && !sale.faturaNo.trim();
  return afterDiscount(paysAhead ? quoteNetTotal(sale) + usualVat(sale) : quoteOwed(sale), sale.odenen);
}

/** Where it's more than the price that the customer knows, it says why. */
export const quoteRestLabel = (one: QuoteRecord, rest = 'kalan') =>
  addedVat(one) > 0 ? 'KDV dahil kalan' : rest;
/** "kalan 5.000 ₺" */
export const quoteRestText = (one: QuoteRecord, rest?: string) =>
  `${quoteRestLabel(one, rest)} ${formatLira(quoteOpenBalance(one))}`;

/** Two people took money for one sale, say. It counts on the customer's account. */
export const quoteOverpaid = (one: QuoteRecord) =>
  one.durum === 'kabul' ? Math.max(one.odenen - quoteOwed(one), 0) : 0;
