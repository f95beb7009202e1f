import { isRetailSale, type QuoteRecord } from '#/model/quote';
import type { Fields } from '#/model/writes';

/** The lines of a counter sale have an editor of their own, and a visit holds what was agreed. */
const isSettled = (quote: QuoteRecord) => isRetailSale(quote) || quote.randevuId !== null;
const isUnseenDraft = ({ durum, musteriOnay }: QuoteRecord) => durum === 'taslak' && !musteriOnay;

/** Nobody outside has answered it yet. */
export const mayChangeInPlace = (quote: QuoteRecord) => !isSettled(quote) && isUnseenDraft(quote);

/** Goods over the counter may change until they are paid, handed over, or owed with the VAT of their invoice. */
export const lockOfGoods = ({ odenen, teslim, faturaKdv }: QuoteRecord) =>
  odenen > 0 ? 'paid' : teslim === 'tamam' ? 'handedOver' : faturaKdv > 0 ? 'invoiced' : undefined;

export const mayChangeGoods = (sale: QuoteRecord) =>
  isRetailSale(sale) && (isUnseenDraft(sale) || (sale.durum === 'kabul' && !lockOfGoods(sale)));

/**
 * Goes with what ends a quote for good: when its customer has signed since, which a phone off line hasn't heard, the
 * server refuses it.
 */
export const signatureAsKnown = ({ musteriOnay }: QuoteRecord): Fields =>
  musteriOnay ? {} : { musteriOnay: null };

/** What the customer knows is never changed, only replaced by a new version. */
export const mayBeReplaced = (quote: QuoteRecord) =>
  !isSettled(quote) && !isUnseenDraft(quote) && ['taslak', 'gonderildi', 'ret'].includes(quote.durum);
