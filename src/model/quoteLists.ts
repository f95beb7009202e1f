import { addDays, daysBetween } from '#/kit/text/calendar';
import { formatLira } from '#/kit/text/money';
import { compareDates } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import {
  isHeldForApproval,
  isQuoteDraftOrSent,
  isRetailSale,
  isSignedByCustomer,
  type QuoteRecord,
  quoteNetTotal,
  quoteNumberLabel,
} from '#/model/quote';
import { computeUserRights, sellsHere, type UserRights } from '#/model/rights';
import type { Actor } from '#/model/user';

/** Who goes on with a quote: whoever prepared it; once he has left or does something else, the office and the owner. */
export function followsQuote({ hazirlayanUid }: QuoteRecord, { person, business }: Actor): boolean {
  if (!business.isletme || hazirlayanUid === person.id) return true;
  const { canSell, isSalesOnly } = computeUserRights(person, business);
  return canSell && !isSalesOnly && !sellsHere(business, hazirlayanUid);
}

/** The day has come on which the customer is asked for an answer; who has given one by himself waits for no day. */
export const isAwaitingFollowUp = (one: QuoteRecord, now: Date) =>
  isQuoteDraftOrSent(one) &&
  !isHeldForApproval(one) &&
  !one.musteriOnay &&
  one.kararTarihi !== null &&
  (one.musteriCevap !== '' || one.kararTarihi <= now);

/** Whoever has answered comes first: he waits for us. */
export const quotesAwaitingFollowUp = (quotes: readonly QuoteRecord[], now: Date) =>
  quotes
    .filter((one) => isAwaitingFollowUp(one, now))
    .sort(
      (a, b) =>
        Number(a.musteriCevap === '') - Number(b.musteriCevap === '') ||
        compareDates(a.kararTarihi, b.kararTarihi),
    );

export const quotesDueForDecision = (quotes: readonly QuoteRecord[], viewer: Actor, now: Date) =>
  quotesAwaitingFollowUp(quotes, now).filter((one) => followsQuote(one, viewer));

/**
 * A draft on which somebody else has decided: now it goes out, or is corrected. Whoever gives it up can't delete it, so
 * after two weeks it is let go.
 */
export const isDecidedByOther = (one: QuoteRecord, now: Date) =>
  one.durum === 'taslak' &&
  ['onaylandi', 'revize', 'reddedildi'].includes(one.onay) &&
  one.onaylayanUid !== one.hazirlayanUid &&
  one.onayTarihi !== null &&
  one.onayTarihi >= addDays(now, -14);

export const quotesDecidedByOthers = (drafts: readonly QuoteRecord[], viewer: Actor, now: Date) =>
  drafts
    .filter((one) => isDecidedByOther(one, now) && followsQuote(one, viewer))
    .sort((a, b) => compareDates(a.onayTarihi, b.onayTarihi));

/** The customer has said yes through the link; a sale or an appointment has to follow. */
export const approvedOpenQuotes = (quotes: readonly QuoteRecord[], viewer: Actor) =>
  quotes
    .filter((one) => isSignedByCustomer(one) && followsQuote(one, viewer))
    .sort((a, b) => compareDates(a.musteriOnay!.tarih, b.musteriOnay!.tarih));

/** The customer signed the contract through the link, and the firm hasn't yet. */
export const quotesAwaitingSellerSignature = (quotes: readonly QuoteRecord[], viewer: Actor) =>
  quotes.filter(
    (one) =>
      one.durum !== 'iptal' &&
      one.sozlesme?.kaynak === 'link' &&
      !one.sozlesme.satisciImza &&
      followsQuote(one, viewer),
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

/** Of all sales, or of those without an appointment, the oldest first. */
export const salesAwaitingAppointment = (sales: readonly QuoteRecord[]): QuoteRecord[] =>
  sales
    .filter((one) => one.randevuId === null && !isRetailSale(one))
    .sort((a, b) => compareDates(a.sonucTarihi ?? a.tarih, b.sonucTarihi ?? b.tarih));
