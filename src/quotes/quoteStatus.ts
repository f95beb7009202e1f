import type { StatusTone } from '#/kit/statusTone';
import { isSameDay } from '#/kit/text/calendar';
import { formatTimeHm, relativeDayAndTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import {
  hasPriceRunOut,
  isDiscountCleared,
  isRetailSale,
  isSignedByCustomer,
  type QuoteApprovalState,
  type QuoteRecord,
  type QuoteState,
} from '#/model/quote';
import { quoteOpenBalance, quoteRestText } from '#/model/quoteBalance';
import { isAwaitingFollowUp } from '#/model/quoteLists';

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

interface QuoteStatus {
  text: string;
  tone: StatusTone;
  /** It says what is still to be paid: there that counts, not the price. */
  isRest?: boolean;
}

const awaitsAnswer: QuoteStatus = { text: 'Dönüş bekliyor', tone: 'uyari' };
const ranOut: QuoteStatus = { text: 'Süresi geçti', tone: 'uyari' };

/** The one thing worth knowing about a quote, wherever it stands. */
export function quoteStatusBadge(quote: QuoteRecord, now: Date, showsRemaining: boolean): QuoteStatus {
  const { durum } = quote;
  if (durum === 'taslak' && quote.onay)
    return { text: quoteApprovalStepLabel(quote), tone: approvalStepTone(quote) };
  if (isSignedByCustomer(quote)) return { text: 'Müşteri onayladı', tone: 'tamam' };
  const hasRunOut = durum !== 'ret' && hasPriceRunOut(quote, now);
  if (durum === 'gonderildi' && quote.musteriCevap === 'ret')
    return { text: 'Müşteri istemiyor', tone: 'sonuk' };
  if (durum === 'gonderildi' && quote.musteriCevap === 'ara')
    return { text: `Aranmak istiyor${hasRunOut ? ' · süresi geçti' : ''}`, tone: 'uyari' };
  if (hasRunOut) return ranOut;
  if (durum === 'gonderildi' && isAwaitingFollowUp(quote, now)) return awaitsAnswer;
  if (showsRemaining && quoteOpenBalance(quote) > 0)
    return { text: quoteRestText(quote, 'Kalan'), tone: 'uyari', isRest: true };
  return { text: stateLabels[durum], tone: stateTone(durum) };
}

/** What is to be known before its customer is asked for an answer; '' when he is only late, and nobody has asked. */
export function knownBeforeAsking(quote: QuoteRecord, now: Date): string {
  const status = quoteStatusBadge(quote, now, false);
  if (status !== awaitsAnswer && status !== ranOut) return status.text;
  return joinNonBlankWithDot([status === ranOut ? status.text : '', askedText(quote, now)]);
}

function askedText({ soruldu }: QuoteRecord, now: Date): string {
  if (!soruldu) return '';
  const when = isSameDay(soruldu, now) ? `Bugün ${formatTimeHm(soruldu)}` : relativeDayAndTime(soruldu, now);
  return `${when} soruldu`;
}

function stateTone(state: QuoteState): StatusTone {
  if (state === 'kabul') return 'tamam';
  return state === 'taslak' || state === 'gonderildi' ? 'bilgi' : 'sonuk';
}
