import { collectionRowTexts } from '#/cash/desk/ledgerRows';
import { formatDateLong } from '#/kit/text/dates';
import type { CollectionRecord } from '#/model/collection';
import { type JobRecord, jobWorkSummary } from '#/model/job';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import type { UserRecord } from '#/model/user';

/** On the customer's own list a payment is named after what it paid. */
export function paymentRowTexts(
  one: CollectionRecord,
  jobs: readonly JobRecord[],
  quotes: readonly QuoteRecord[],
  business: UserRecord,
) {
  const job = one.isId ? jobs.find(({ id }) => id === one.isId) : undefined;
  const sale = one.isId ? undefined : quotes.find(({ id }) => id === one.teklifId);
  // Of two equal payments, only this one is to be taken back.
  const mark = job?.iptal ? 'İptal edilen iş · ' : '';
  const unknown = one.teklifId ? 'Satış ödemesi' : 'İş ödemesi';
  return {
    title: (job && jobWorkSummary(job)) || (sale && `Satış ${quoteNumberLabel(sale)}`) || unknown,
    subtitle: `${mark}${formatDateLong(one.tarih)} · ${collectionRowTexts(one, business).subtitle}`,
  };
}
