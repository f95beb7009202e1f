import { amountFieldText, enteredAmount, formatLira } from '#/kit/text/money';
import { formatDecimalTr, roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { enteredQuantity } from '#/kit/text/typedQuantity';
import type { PurchaseAnswer } from '#/model/calls';
import type { StockCardRecord } from '#/model/stockCard';

/** A product in the form, its numbers as they are typed. */
export interface PurchaseRequestFormRow {
  card: StockCardRecord;
  quantity: string;
  /** Whole lira a unit; only for who may see what the business pays. */
  price: string;
}

const lastPrice = ({ alisFiyati }: StockCardRecord) => Math.max(alisFiyati, 0);
export const lastPriceText = (card: StockCardRecord) => amountFieldText(lastPrice(card));

export const initPurchaseRequestRow = (card: StockCardRecord, quantity: number): PurchaseRequestFormRow => ({
  card,
  quantity: formatDecimalTr(quantity),
  price: lastPriceText(card),
});

const quantityOf = ({ quantity }: PurchaseRequestFormRow) => Math.max(enteredQuantity(quantity), 0);

/**
 * Without VAT, as the server works it out: line by line, at the last price where none is typed, and at the selling
 * price where nothing was ever bought.
 */
const estimatedAmount = (rows: readonly PurchaseRequestFormRow[]) =>
  sumOf(rows, (row) => {
    const price = enteredAmount(row.price) || lastPrice(row.card) || Math.max(row.card.satisFiyati, 0);
    return roundAwayFromZero(quantityOf(row) * price);
  });

/** What the server is sent; rows without a quantity stay out. */
export const requestedItems = (rows: readonly PurchaseRequestFormRow[], seesCosts: boolean) =>
  rows
    .filter((row) => quantityOf(row) > 0)
    .map((row) => ({
      stokId: row.card.id,
      miktar: quantityOf(row),
      ...(seesCosts && { birimFiyat: enteredAmount(row.price) }),
    }));

export const hasSeveralWholesalers = (rows: readonly PurchaseRequestFormRow[]) =>
  new Set(rows.map(({ card }) => card.tedarikciId)).size > 1;

export const approvalIsUnknownText =
  'Büyük tutarlı talepler patron ya da müdür onayına gider; fiyatı muhasebe yazar.';

/** Under the form: what it comes to, and whether somebody has to approve that. */
export function estimateText(
  rows: readonly PurchaseRequestFormRow[],
  { seesCosts, isOwner, limit }: { seesCosts: boolean; isOwner: boolean; limit: number },
): string {
  if (!seesCosts) return approvalIsUnknownText;
  const estimate = estimatedAmount(rows);
  const amount = `Tahmini tutar ${formatLira(estimate)} (KDV hariç).`;
  if (isOwner) return `${amount} Kendi talebin onaya gitmez; sipariş verilecekler listesine düşer.`;
  return `${amount} ${estimate > limit ? 'Sınırı aştığı için onaya gider.' : 'Sınırın altında; onay gerekmez.'}`;
}

export function requestSentText({ ids, durum, tutar }: PurchaseAnswer): string {
  const count = ids?.length ?? 1;
  const subject = count < 2 ? 'Talep' : `${count} talep (toptancıya göre ayrıldı)`;
  if (durum !== 'onayda') return `${subject} açıldı; sipariş verilecek.`;
  return `${subject} onaya gitti${tutar === undefined ? '' : ` (${formatLira(tutar)})`}.`;
}
