import { formatPercentTr, roundAwayFromZero } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type QuoteRecord, quoteGrossTotal, quoteNetTotal } from '#/model/quote';
import type { Actor } from '#/model/user';
import { isWithinApproversLimit } from '#/quotes/approval/approvalRules';

/** What an approver wants to know of a quote. `cost` is 0 when nobody knows all of it, or he mustn't. */
export function quoteApprovalDetail(quote: QuoteRecord, cost: number, viewer: Actor): string {
  const total = quoteNetTotal(quote);
  const gross = quoteGrossTotal(quote);
  const margin = total >= 1 ? roundAwayFromZero(((total - cost) * 100) / total) : 0;
  const discount = gross >= 1 ? (quote.indirim * 100) / gross : 0;
  return joinNonBlankWithDot([
    quote.aciklama,
    cost >= 1 ? `Kâr %${margin}` : '',
    quote.indirim > 0 ? `İndirim ${formatPercentTr(discount)}` : '',
    isWithinApproversLimit(quote, viewer) ? '' : 'Patron onaylar',
    viewer.business.ekip[quote.hazirlayanUid]?.ad ?? '',
  ]);
}
