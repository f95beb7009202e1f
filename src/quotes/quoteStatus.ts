import type { StatusTone } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import {
  isDiscountCleared,
  isQuoteDraftOrSent,
  isRetailSale,
  type QuoteApprovalState,
  type QuoteRecord,
  type QuoteState,
  quoteValidUntil,
} from '#/model/quote';
import { isAwaitingFollowUp } from '#/model/quoteLists';
import { quoteOpenBalance } from '#/model/receivables';

const stateLabels: Record<QuoteState, string> = {
  taslak: 'Taslak',
  gonderildi: 'Gönderildi',
  kabul: 'Kabul edildi',
  ret: 'Reddedildi',
  revize: 'Revize edildi',
  iptal: 'İptal edildi',
};

export const approvalLabels: Record<QuoteApprovalState, string> = {
  '': 'Taslak',
  bekliyor: 'Onay bekliyor',
  onaylandi: 'Onaylandı',
  revize: 'Düzeltme istendi',
  reddedildi: 'Onaylanmadı',
  sinirAlti: 'Onay gerekmedi',
};

/** For a row among other things. */
export function quoteRowStateLabel(quote: QuoteRecord): string {
  if (quote.durum === 'taslak' && quote.onay) return quoteApprovalStepLabel(quote);
  return isQuoteDraftOrSent(quote) && quote.musteriOnay ? 'Müşteri onayladı' : stateLabels[quote.durum];
}

/** What a draft waits for, once somebody had to look at it. */
function quoteApprovalStepLabel(quote: QuoteRecord): string {
  if (!isDiscountCleared(quote)) return approvalLabels[quote.onay];
  if (isRetailSale(quote)) return 'Ödeme bekliyor';
  return quote.onay === 'onaylandi' ? 'Onaylandı · gönderilmedi' : 'Gönderilebilir';
}

function approvalStepTone(quote: QuoteRecord): StatusTone {
  if (isDiscountCleared(quote) && !isRetailSale(quote)) return 'tamam';
  return quote.onay === 'reddedildi' ? 'sonuk' : 'uyari';
}

/** A customer who has said no may think better of it, but not once the price holds no longer. */
export const hasPriceRunOut = (quote: QuoteRecord, now: Date) =>
  (isQuoteDraftOrSent(quote) || quote.durum === 'ret') && !quote.musteriOnay && now > quoteValidUntil(quote);

export const isQuoteExpired = (quote: QuoteRecord, now: Date) =>
  quote.durum !== 'ret' && hasPriceRunOut(quote, now);

interface QuoteStatus {
  text: string;
  tone: StatusTone;
}

/** The one thing worth knowing about a quote, in lists and on its page. */
export function quoteStatusBadge(quote: QuoteRecord, now: Date, showsRemaining: boolean): QuoteStatus {
  const { durum } = quote;
  if (durum === 'taslak' && quote.onay)
    return { text: quoteApprovalStepLabel(quote), tone: approvalStepTone(quote) };
  if (isQuoteDraftOrSent(quote) && quote.musteriOnay) return { text: 'Müşteri onayladı', tone: 'tamam' };
  if (isAwaitingFollowUp(quote, now)) return { text: 'Dönüş bekliyor', tone: 'uyari' };
  if (isQuoteExpired(quote, now)) return { text: 'Süresi geçti', tone: 'uyari' };
  const open = showsRemaining ? quoteOpenBalance(quote) : 0;
  if (open > 0) return { text: `Kalan ${formatLira(open)}`, tone: 'uyari' };
  return { text: stateLabels[durum], tone: stateTone(durum) };
}

function stateTone(state: QuoteState): StatusTone {
  if (state === 'kabul') return 'tamam';
  return state === 'taslak' || state === 'gonderildi' ? 'bilgi' : 'sonuk';
}
