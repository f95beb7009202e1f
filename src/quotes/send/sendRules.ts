import { isRetailSale, type QuoteRecord } from '#/model/quote';
import { quoteOpenBalance } from '#/model/quoteBalance';
import { isAwaitingFollowUp } from '#/model/quoteLists';
import { computeUserRights } from '#/model/rights';
import type { Actor } from '#/model/user';
import type { Fields } from '#/model/writes';
import { isApprovalOpenOrCancelled, needsApprovalBeforeSend } from '#/quotes/approval/approvalRules';
import { askedAgainIn } from '#/quotes/followUp';

export const numberAwaitedText = 'Numara bağlanınca verilir; numarası gelince müşteriye gönderebilirsin.';

/** Why the quote can't go out yet; null when it can. */
export function sendRefusal(quote: QuoteRecord, viewer: Actor): string | null {
  if (quote.no < 1) return numberAwaitedText;
  if (quote.durum === 'revize') return 'Bu teklif revize edildi; yeni sürümünü gönder.';
  const isOpen = viewer.business.isletme && isApprovalOpenOrCancelled(quote);
  if (!isOpen && !needsApprovalBeforeSend(quote, viewer)) return null;
  return quote.durum === 'iptal'
    ? 'İptal edilen teklif gönderilemez.'
    : 'Teklif onaylanmadan müşteriye gönderilemez.';
}

/** Once a draft has gone out, the customer's answer is waited for. */
export const mayMarkQuoteSent = (quote: QuoteRecord, { person, business }: Actor) =>
  quote.durum === 'taslak' &&
  !isRetailSale(quote) &&
  (!business.isletme || computeUserRights(person, business).canSell);

/** Nobody is asked for an answer on the day on which he gets the quote. */
export const changesOnceSent = (quote: QuoteRecord, viewer: Actor, now: Date): Fields => ({
  ...(mayMarkQuoteSent(quote, viewer) && { durum: 'gonderildi' }),
  ...(isAwaitingFollowUp(quote, now) &&
    computeUserRights(viewer.person, viewer.business).canSell &&
    askedAgainIn(3, now, quote)),
});

export type QuoteSendKind = 'yok' | 'teklif' | 'belge' | 'satisBelgesi' | 'yazdir' | 'numaraBekliyor';

/** What can be sent of it now: a sale's paper goes out once everything is paid. */
export function quoteSendKind(quote: QuoteRecord, viewer: Actor): QuoteSendKind {
  if (quote.durum === 'revize') return 'yok';
  if (viewer.business.isletme && isApprovalOpenOrCancelled(quote)) return 'yok';
  if (quote.durum === 'taslak' && needsApprovalBeforeSend(quote, viewer)) return 'yok';
  const isSale = isRetailSale(quote);
  if (isSale && quote.durum !== 'kabul') return 'yok';
  if (quote.no < 1) return 'numaraBekliyor';
  // Only who sells asks the customer for his answer.
  if (!isSale) return computeUserRights(viewer.person, viewer.business).canSell ? 'teklif' : 'belge';
  return quoteOpenBalance(quote) > 0 ? 'yazdir' : 'satisBelgesi';
}
