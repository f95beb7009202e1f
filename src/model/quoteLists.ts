import { addDays, daysBetween } from '#/kit/text/calendar';
import { formatLira } from '#/kit/text/money';
import { compareDates, sortedByDate } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type CustomerRecord, findCustomerById } from '#/model/customer';
import {
  isDiscountCleared,
  isHeldForApproval,
  isQuoteDraftOrSent,
  isRetailSale,
  isSignedByCustomer,
  type QuoteRecord,
  quoteNetTotal,
  quoteNumberLabel,
} from '#/model/quote';
import { authorLabel, computeUserRights, onlySellsHere, sellsHere, type UserRights } from '#/model/rights';
import type { Actor } from '#/model/user';

/** `customers` as this person has them, undefined while they are on their way: whose they are decides, too. */
export interface QuoteViewer extends Actor {
  customers: readonly CustomerRecord[] | undefined;
}

/**
 * Who goes on with a quote: its seller, and whoever in the office wrote this version. Where it has no seller any more,
 * and where a customer has waited a whole day for an answer to his own, everybody who sees all quotes and sells.
 */
export function followsQuote(one: QuoteRecord, viewer: QuoteViewer, now: Date): boolean {
  const { person, business } = viewer;
  if (!business.isletme) return true;
  const isWithSeller = sellerGoesOn(one, viewer);
  if (isWithSeller && one.hazirlayanUid === person.id) return true;
  const { canSell, isSalesOnly } = computeUserRights(person, business);
  if (!canSell || isSalesOnly) return false;
  return !isWithSeller || one.yapan === authorLabel(person, business) || hasWaitedForUs(one, now);
}

/** He still sells here, and where he sees only his own customers, this is one of them. */
function sellerGoesOn({ hazirlayanUid, musteriId }: QuoteRecord, viewer: QuoteViewer): boolean {
  const { person, business, customers } = viewer;
  if (!sellsHere(business, hazirlayanUid)) return false;
  if (!customers || !onlySellsHere(business, hazirlayanUid)) return true;
  const customer = findCustomerById(customers, musteriId);
  // A customer who was given away is missing from the seller's own list. From the office's only one on his way is.
  return customer ? customer.satisciUid === hazirlayanUid : hazirlayanUid !== person.id;
}

/** He answered before yesterday: what he wrote on Monday has been left lying from Wednesday on. */
function hasWaitedForUs({ musteriOnay, musteriCevap, kararTarihi }: QuoteRecord, now: Date): boolean {
  const answered = musteriOnay?.tarih ?? (musteriCevap ? kararTarihi : null);
  return answered !== null && daysBetween(now, answered) > 1;
}

/** The day has come on which the customer is asked for an answer; who has given one by himself waits for no day. */
export const isAwaitingFollowUp = (one: QuoteRecord, now: Date) =>
  isQuoteDraftOrSent(one) &&
  !isHeldForApproval(one) &&
  !one.musteriOnay &&
  one.kararTarihi !== null &&
  (one.musteriCevap !== '' || one.kararTarihi <= now);

/** First who has just asked for a call. Then the latest day: of old offers, and of old refusals, nobody hears any more. */
function quotesAwaitingFollowUp(quotes: readonly QuoteRecord[], now: Date): QuoteRecord[] {
  const monthAgo = addDays(now, -30);
  const awaitsCall = ({ musteriCevap, kararTarihi }: QuoteRecord) =>
    musteriCevap === 'ara' && kararTarihi !== null && kararTarihi >= monthAgo;
  return quotes
    .filter((one) => isAwaitingFollowUp(one, now))
    .sort(
      (a, b) => Number(awaitsCall(b)) - Number(awaitsCall(a)) || compareDates(b.kararTarihi, a.kararTarihi),
    );
}

/** Of whom this person asks today what he thinks. What has just been approved is told by itself, to be sent. */
export const quotesDueForDecision = (quotes: readonly QuoteRecord[], viewer: QuoteViewer, now: Date) =>
  quotesAwaitingFollowUp(quotes, now).filter(
    (one) => !isDecidedByOther(one, now) && followsQuote(one, viewer, now),
  );

/**
 * A draft on which somebody else has decided: now it goes out, or is corrected. Whoever gives it up can't delete it, so
 * after two weeks it is let go.
 */
const isDecidedByOther = (one: QuoteRecord, now: Date) =>
  one.durum === 'taslak' &&
  ['onaylandi', 'revize', 'reddedildi'].includes(one.onay) &&
  one.onaylayanUid !== one.hazirlayanUid &&
  one.onayTarihi !== null &&
  one.onayTarihi >= addDays(now, -14);

/**
 * A sale over the counter is cleared while its seller waits to enter the money. Without a connection he can't, and he may
 * leave that question open: the customer has gone with the goods, and neither desk nor stock know of it.
 */
export const counterSalesToFinish = (drafts: readonly QuoteRecord[], viewer: QuoteViewer, now: Date) =>
  drafts
    .filter(
      (one) =>
        one.durum === 'taslak' &&
        isRetailSale(one) &&
        isDiscountCleared(one) &&
        !isDecidedByOther(one, now) &&
        one.tarih >= addDays(now, -14) &&
        followsQuote(one, viewer, now),
    )
    .sort((a, b) => compareDates(a.tarih, b.tarih));

export const quotesDecidedByOthers = (drafts: readonly QuoteRecord[], viewer: QuoteViewer, now: Date) =>
  drafts
    .filter((one) => isDecidedByOther(one, now) && followsQuote(one, viewer, now))
    .sort((a, b) => compareDates(a.onayTarihi, b.onayTarihi));

/** The customer has said yes through the link; a sale or an appointment has to follow. */
export const approvedOpenQuotes = (quotes: readonly QuoteRecord[], viewer: QuoteViewer, now: Date) =>
  quotes
    .filter((one) => isSignedByCustomer(one) && followsQuote(one, viewer, now))
    .sort((a, b) => compareDates(a.musteriOnay!.tarih, b.musteriOnay!.tarih));

/** The customer signed the contract through the link, and the firm hasn't yet. */
export const quotesAwaitingSellerSignature = (
  quotes: readonly QuoteRecord[],
  viewer: QuoteViewer,
  now: Date,
) =>
  quotes.filter(
    (one) =>
      one.durum !== 'iptal' &&
      one.sozlesme?.kaynak === 'link' &&
      !one.sozlesme.satisciImza &&
      followsQuote(one, viewer, now),
  );

/** The end doesn't belong to the period. */
export const acceptedQuotesInPeriod = (quotes: readonly QuoteRecord[], start: Date, end: Date) =>
  quotes.filter((one) => {
    const decided = one.sonucTarihi ?? one.kararTarihi ?? one.tarih;
    return one.durum === 'kabul' && decided >= start && decided < end;
  });

export const linkedIdsOfAcceptedQuotes = (quotes: readonly QuoteRecord[]) =>
  new Set(quotes.flatMap((one) => (one.durum === 'kabul' && one.randevuId ? [one.randevuId] : [])));

/** A job that came from an accepted quote was counted with the sale. */
export const jobsNotFromAcceptedQuotes = <J extends { randevuId: string | null }>(
  jobs: readonly J[],
  linkedIds: ReadonlySet<string>,
) => jobs.filter((job) => !job.randevuId || !linkedIds.has(job.randevuId));

/** A salesperson who may give appointments gives them for his own sales. */
export const isOwnAcceptedQuoteWithoutAppointment = (rights: UserRights, one: QuoteRecord, uid: string) =>
  rights.givesAppointments &&
  !rights.isOffice &&
  uid !== '' &&
  uid === one.hazirlayanUid &&
  one.durum === 'kabul' &&
  !isRetailSale(one) &&
  one.randevuId === null;

/** The day from which the law counts the days to the invoice: the work was checked, or the goods given. */
const invoiceDeadlineBase = (one: QuoteRecord): Date | null =>
  one.asamalar.kontrol ?? one.teslimTarihi ?? (isRetailSale(one) ? one.sonucTarihi : null);

/** Days left of the seven; below 0 when they have passed, null when no invoice is due. */
export function daysToInvoiceDeadline(one: QuoteRecord, today: Date): number | null {
  const base = invoiceDeadlineBase(one);
  if (one.faturaNo.trim() || one.durum !== 'kabul' || !base) return null;
  return 7 - daysBetween(today, base);
}

export const quoteActionSubtitle = (one: QuoteRecord, plansWork: boolean) =>
  joinNonBlankWithDot([
    plansWork ? 'Randevu ver' : 'Satışı kaydet',
    quoteNumberLabel(one),
    formatLira(quoteNetTotal(one)),
  ]);

/**
 * Of all sales, or of those without an appointment. Of the last 30 days whoever has waited longest is the next to get
 * his day; what is older has come to nothing, or was bought for later: the latest first.
 */
export function salesAwaitingAppointment(sales: readonly QuoteRecord[], now: Date): QuoteRecord[] {
  const soldOn = (one: QuoteRecord) => one.sonucTarihi ?? one.tarih;
  const waiting = sortedByDate(
    sales.filter((one) => one.randevuId === null && !isRetailSale(one)),
    soldOn,
  );
  const isRecent = (one: QuoteRecord) => soldOn(one) >= addDays(now, -30);
  return [...waiting.filter(isRecent), ...waiting.filter((one) => !isRecent(one)).reverse()];
}
