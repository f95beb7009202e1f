import {
  isAwaitingApproval,
  isDiscountCleared,
  isHeldForApproval,
  type QuoteRecord,
  quoteGrossTotal,
  quoteNetTotal,
} from '#/model/quote';
import { canApproveDiscount } from '#/model/quoteApproval';
import { computeUserRights } from '#/model/rights';
import { type Actor, isEmployeeUser } from '#/model/user';
import type { Fields } from '#/model/writes';

const isOwnQuoteOfEmployee = ({ hazirlayanUid }: QuoteRecord, { person }: Actor) =>
  isEmployeeUser(person) && hazirlayanUid === person.id;

/** May judge this quote: a manager never judges his own. */
const judges = (quote: QuoteRecord, viewer: Actor) =>
  computeUserRights(viewer.person, viewer.business).approvesQuotes && !isOwnQuoteOfEmployee(quote, viewer);

export const needsApprovalBeforeSend = (quote: QuoteRecord, viewer: Actor) =>
  viewer.business.isletme && !isDiscountCleared(quote) && !judges(quote, viewer);

/** The quote waits, and this person is one who can decide. */
export const needsApproverDecision = (quote: QuoteRecord, viewer: Actor) =>
  viewer.business.isletme && isAwaitingApproval(quote) && judges(quote, viewer);

export const mayApproveAsItIs = (quote: QuoteRecord, viewer: Actor) =>
  needsApproverDecision(quote, viewer) && isWithinApproversLimit(quote, viewer);

export const isWithinApproversLimit = (quote: QuoteRecord, { person, business }: Actor) =>
  canApproveDiscount(person, business, { discount: quote.indirim, subtotal: quoteGrossTotal(quote) });

export const isApprovalOpenOrCancelled = (quote: QuoteRecord) =>
  quote.durum === 'iptal' || isHeldForApproval(quote);

export interface ApprovalDecision {
  onay: 'onaylandi' | 'reddedildi';
  by: string;
  uid: string;
  note?: string;
  /** What the approver made of the discount. */
  discount?: number;
}

export function approvalFields(quote: QuoteRecord, decision: ApprovalDecision, now: Date): Fields {
  const { onay, by, uid, note = '', discount = quote.indirim } = decision;
  return {
    onay,
    onayNotu: note.trim(),
    onaylayan: by,
    onaylayanUid: uid,
    onayTarihi: now,
    ...(onay === 'onaylandi' && {
      indirim: discount,
      toplam: quoteNetTotal({ ...quote, indirim: discount }),
    }),
  };
}

export const sendBackHint = ({ yapan }: QuoteRecord) =>
  `Sebebi ${yapan.trim() || 'hazırlayan'} görür; düzeltip yeniden onaya gönderir.`;
