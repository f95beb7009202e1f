import { isRetailSale, type QuoteRecord } from '#/model/quote';

/** The lines of a counter sale have an editor of their own, and a visit holds what was agreed. */
const isSettled = (quote: QuoteRecord) => isRetailSale(quote) || quote.randevuId !== null;
const isUnseenDraft = ({ durum, musteriOnay }: QuoteRecord) => durum === 'taslak' && !musteriOnay;

/** Nobody outside has answered it yet. */
export const mayChangeInPlace = (quote: QuoteRecord) => !isSettled(quote) && isUnseenDraft(quote);

/** Goods over the counter may change until they are paid or handed over. */
export const mayChangeGoods = (sale: QuoteRecord) =>
  isRetailSale(sale) &&
  (isUnseenDraft(sale) || (sale.durum === 'kabul' && sale.odenen === 0 && sale.teslim !== 'tamam'));

/** What the customer knows is never changed, only replaced by a new version. */
export const mayBeReplaced = (quote: QuoteRecord) =>
  !isSettled(quote) && !isUnseenDraft(quote) && ['taslak', 'gonderildi', 'ret'].includes(quote.durum);
