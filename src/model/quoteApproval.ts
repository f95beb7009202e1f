import { daysBetween } from '#/kit/text/calendar';
import { formatLira } from '#/kit/text/money';
import { formatPercentTr, sumOf } from '#/kit/text/numbers';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import { type LabourLine, labourLinesTotal } from '#/model/labourLine';
import type { LabourPriceItem } from '#/model/labourList';
import { type LineItem, lineAmount } from '#/model/lineItem';
import type { QuoteRecord } from '#/model/quote';
import { type QuoteDraft, type QuoteFigures, quoteFigures } from '#/model/quoteFigures';
import { computeUserRights } from '#/model/rights';
import type { StockCardRecord } from '#/model/stockCard';
import { type Actor, isEmployeeUser, type UserRecord, vatChoiceOf } from '#/model/user';

/** What goods sell for today, by the cards that are in use. */
export type SalePrices = readonly Pick<StockCardRecord, 'id' | 'satisFiyati'>[];

/** A quote in the editor, with everything that decides whether somebody has to approve it. */
export interface QuoteUnderEdit extends Actor {
  draft: QuoteDraft;
  labourList: readonly LabourPriceItem[];
  stockCards: SalePrices;
  /** The quote that was opened; null for a new one. */
  opened: Pick<QuoteRecord, 'hazirlayanUid' | 'onaylayanUid'> | null;
  isRevision: boolean;
}

/** What a quote asks, and what its prices are compared with. */
type Priced = Pick<QuoteUnderEdit, 'draft' | 'business' | 'labourList' | 'stockCards'>;

const figuresOf = ({ draft, business }: Priced) => quoteFigures(draft, business.isletme);

export const isValidLabourPriceItem = (item: LabourPriceItem) => item.fiyat > 0 && isNotBlank(item.ad);
export const labourListHasValidItem = (list: readonly LabourPriceItem[]) => list.some(isValidLabourPriceItem);

function labourLineMatchesList(line: LabourLine, list: readonly LabourPriceItem[]): boolean {
  if (line.kalemId === '' || line.adet <= 0) return false;
  const item = list.find((one) => one.id === line.kalemId);
  return (
    item !== undefined &&
    isValidLabourPriceItem(item) &&
    item.fiyat === line.birimFiyat &&
    item.ad.trim() === line.ad.trim()
  );
}

/** Without a usable price list every price is typed by hand, and none is suspicious. */
const labourOffList = ({ draft, business, labourList }: Priced) =>
  business.isletme && labourListHasValidItem(labourList)
    ? draft.iscilikKalemleri.filter((line) => !labourLineMatchesList(line, labourList))
    : [];
export const labourHasManualPrice = (edit: Priced) => labourOffList(edit).length > 0;

/** What goods sell for today where their line asks for less; else 0, as for goods that nobody has priced. */
export function higherPriceToday({ stokId, birimFiyat }: LineItem, stockCards: SalePrices): number {
  const price = stockCards.find((card) => card.id === stokId)?.satisFiyati ?? 0;
  return birimFiyat < price ? price : 0;
}

const hasGoodsBelowPrice = ({ draft, business, stockCards }: Priced) =>
  business.isletme && draft.malzemeler.some((line) => higherPriceToday(line, stockCards) > 0);

/** How much more the goods would bring at today's prices. */
const lostOnGoods = (lines: readonly LineItem[], stockCards: SalePrices) =>
  sumOf(lines, (line) => {
    const price = higherPriceToday(line, stockCards);
    return price > 0 ? lineAmount({ ...line, birimFiyat: price }) - lineAmount(line) : 0;
  });

/** What whoever approves a quote gives away, besides its discount; '' when it is nothing. */
export function approvalReasonsText(quote: QuoteRecord, known: Omit<Priced, 'draft'>): string {
  const asked = { ...known, draft: quote };
  return joinNonBlankWithDot([
    labourReason(labourOffList(asked)),
    hasGoodsBelowPrice(asked) ? goodsReason(quote, known) : '',
  ]);
}

function labourReason(offList: readonly LabourLine[]): string {
  if (offList.length === 0) return '';
  return offList.some(({ kalemId }) => kalemId === '')
    ? 'işçilikte elle fiyat var'
    : 'işçilik listedeki fiyatla tutmuyor';
}

function goodsReason(quote: QuoteRecord, { business, stockCards }: Omit<Priced, 'draft'>): string {
  // A price with VAT and one without it have no difference that means anything.
  const isComparable = vatChoiceOf(quote, business) === business.fiyatKdv;
  const lost = isComparable ? lostOnGoods(quote.malzemeler, stockCards) : 0;
  return lost > 0
    ? `ürünler güncel fiyatından ${formatLira(lost)} ucuz`
    : 'güncel fiyatının altında ürün var';
}

type Discount = Pick<QuoteFigures, 'discount' | 'subtotal'>;

/** The limit itself included. The access rules compare the same way. */
export const isWithinManagersLimit = ({ discount, subtotal }: Discount, business: UserRecord) =>
  discount <= 0 || business.mudurIndirimSiniri * Math.max(subtotal, 0) >= discount * 100;

/** The account's holder may give any discount, an employee up to the limit. */
export const canApproveDiscount = (person: UserRecord, business: UserRecord, discount: Discount) =>
  !isEmployeeUser(person) || isWithinManagersLimit(discount, business);

/** The owner approves his own quotes; a manager only those of others. */
function editorIsApprover({ person, business, opened }: QuoteUnderEdit): boolean {
  if (!business.isletme || !computeUserRights(person, business).approvesQuotes) return false;
  return !isEmployeeUser(person) || (opened?.hazirlayanUid || person.id) !== person.id;
}

/** What he types below the usual prices, somebody else has to allow. */
export const asksApprover = (edit: QuoteUnderEdit) => edit.business.isletme && !editorIsApprover(edit);

/**
 * Small quotes at the usual prices go out unseen, unless somebody had already looked at this one. A boiler for 4.900
 * is a small quote that has lost a digit.
 */
export function isUnderApprovalThreshold(edit: Omit<QuoteUnderEdit, 'person'>): boolean {
  const { business, opened, isRevision } = edit;
  if (!business.isletme || (opened?.onaylayanUid && !isRevision)) return false;
  if (labourHasManualPrice(edit) || hasGoodsBelowPrice(edit)) return false;
  const { discount, net } = figuresOf(edit);
  return business.onayEsigi > 0 && discount === 0 && net < business.onayEsigi;
}

/** A saved quote that the server lets go by itself, a moment later. */
export const passesUnseen = (quote: QuoteRecord, known: Omit<Priced, 'draft'>) =>
  // An amount without lines was typed by hand too.
  labourLinesTotal(quote.iscilikKalemleri) === quote.iscilik &&
  isUnderApprovalThreshold({ ...known, draft: quote, opened: quote, isRevision: false });

/** Saving approves what the person may approve; a manager's own limit holds for others' quotes too. */
export const savingApproves = (edit: QuoteUnderEdit) =>
  editorIsApprover(edit) && canApproveDiscount(edit.person, edit.business, figuresOf(edit));

export const quoteNeedsApproval = (edit: QuoteUnderEdit) =>
  edit.business.isletme && !isUnderApprovalThreshold(edit) && !savingApproves(edit);

/** He may approve but not see costs: the server tells him whether a quote loses money. */
export function showsBlindLossCheck({ person, business }: Actor) {
  const rights = computeUserRights(person, business);
  return business.isletme && rights.approvesQuotes && !rights.seesCosts;
}

/** Stands above the save button; null when there is nothing to say. */
export function approvalHint(edit: QuoteUnderEdit): string | null {
  const threshold = edit.business.onayEsigi;
  if (!quoteNeedsApproval(edit)) {
    return isUnderApprovalThreshold(edit) && asksApprover(edit)
      ? `Tutar onay sınırının (${formatLira(threshold)}) altında; onay gerekmeden müşteriye gönderebilirsin.`
      : null;
  }
  const always = labourListHasValidItem(edit.labourList)
    ? 'indirimli, ürünü güncel fiyatının altında ya da işçiliği elle yazılmış teklif'
    : 'indirimli ya da ürünü güncel fiyatının altında olan teklif';
  const limit =
    threshold >= 1 ? ` (Onay sınırı ${formatLira(threshold)}; ${always} her zaman onaya gider.)` : '';
  return `${whyApproval(edit)} Onaylanmadan müşteriye gönderilemez.${limit}`;
}

function whyApproval(edit: QuoteUnderEdit): string {
  const { discount, subtotal } = figuresOf(edit);
  if (subtotal >= 1 && !isWithinManagersLimit({ discount, subtotal }, edit.business)) {
    const share = formatPercentTr((discount * 100) / subtotal);
    return `İndirim ${share}, müdürün sınırının üstünde: teklif kaydedilince patron onayına gider.`;
  }
  if (labourHasManualPrice(edit)) {
    return 'İşçilikte elle fiyat var: teklif kaydedilince patron ya da müdür onayına gider.';
  }
  return hasGoodsBelowPrice(edit)
    ? 'Güncel fiyatının altında ürün var: teklif kaydedilince patron ya da müdür onayına gider.'
    : 'Teklif kaydedilince patron ya da müdür onayına gider.';
}

export function saveQuoteLabel(edit: QuoteUnderEdit): string {
  if (quoteNeedsApproval(edit)) return 'Kaydet ve onaya gönder';
  return !edit.opened || edit.isRevision ? 'Kaydet ve teklifi gör' : 'Kaydet';
}

/** Beside a labour line whose price isn't that of the list; null when it is. */
export function labourLineRemark(line: LabourLine, edit: QuoteUnderEdit): string | null {
  if (!labourListHasValidItem(edit.labourList) || labourLineMatchesList(line, edit.labourList)) return null;
  const remark = line.kalemId ? 'listedeki fiyatla tutmuyor' : 'elle yazıldı';
  return asksApprover(edit) ? `${remark}, onaya gider` : remark;
}

/** Beside goods that are offered for less than they sell for today; null when they aren't. */
export function goodsLineRemark(line: LineItem, edit: QuoteUnderEdit): string | null {
  const price = higherPriceToday(line, edit.stockCards);
  if (price === 0) return null;
  const remark = `güncel fiyatı ${formatLira(price)}`;
  return asksApprover(edit) ? `${remark}, onaya gider` : remark;
}

/** "3 kalem ve işçilik, 150 ₺ indirim" */
export function quoteContentSummary(discount: number, hasLabour: boolean, lineCount: number): string | null {
  const content = [lineCount > 0 ? `${lineCount} kalem` : '', hasLabour ? 'işçilik' : ''].filter(isNotBlank);
  const parts = [content.join(' ve '), discount > 0 ? `${formatLira(discount)} indirim` : ''];
  return parts.filter(isNotBlank).join(', ') || null;
}

/** Selling goods at a consumer's home needs the permit that is kept among the company's documents. */
export const offersOffPremisesSwitch = (customer: { isletme: boolean } | undefined, draft: QuoteDraft) =>
  !customer?.isletme && draft.malzemeler.length > 0;
export const hasValidOffPremisesPermit = (business: UserRecord, today: Date) =>
  business.belgeOzeti.some(
    ({ tur, bitis }) => tur === 'iydks' && (bitis === null || daysBetween(bitis, today) >= 0),
  );
