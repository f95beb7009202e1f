import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { computeUserRights } from '#/model/rights';
import type { Actor } from '#/model/user';
import { type JobStage, quoteStagesDone } from '#/quotes/jobStages';
import { showsRemainingBalance } from '#/quotes/page/quotePageTexts';
import { quoteStatusBadge } from '#/quotes/quoteStatus';

interface RowViewer extends Actor {
  stages: readonly JobStage[];
  /** On a customer's own page his name says nothing new. */
  namesCustomer: boolean;
  now: Date;
}

export function quoteRowTexts(quote: QuoteRecord, viewer: RowViewer) {
  const { business, person, stages, namesCustomer, now } = viewer;
  const showsPreparer = business.isletme && !computeUserRights(person, business).isSalesOnly;
  const preparer = showsPreparer ? (business.ekip[quote.hazirlayanUid]?.ad ?? '') : '';
  const done = quote.durum === 'kabul' ? quoteStagesDone(quote, stages) : 0;
  return {
    title: joinNonBlankWithDot([quoteNumberLabel(quote), namesCustomer ? quote.musteriAd : '']),
    detail: joinNonBlankWithDot([
      preparer && `Hazırlayan: ${preparer}`,
      quote.aciklama,
      formatDateLong(quote.tarih),
      done > 0 ? `Aşama ${done}/${stages.length}` : '',
    ]),
    amount: formatLira(quoteNetTotal(quote)),
    status: quoteStatusBadge(quote, now, showsRemainingBalance(business)),
  };
}
