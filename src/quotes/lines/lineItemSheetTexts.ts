import { formatLira } from '#/kit/text/money';
import { mayUseStockAndSales } from '#/model/rights';
import type { StockCardRecord } from '#/model/stockCard';
import { isServiceCard, stockAvailabilityText } from '#/model/stockLevel';
import { type Actor, isSalesRepresentative, type UserRecord } from '#/model/user';

/** A sales representative has products, everybody else has material. */
export const lineItemSheetTexts = (business: UserRecord) =>
  isSalesRepresentative(business)
    ? {
        add: 'Ürün ekle',
        change: 'Ürünü düzenle',
        fromStock: 'Ürünlerimden seç',
        name: 'Ürün adı',
        nameMissing: 'Ürün adını yaz.',
      }
    : {
        add: 'Malzeme ekle',
        change: 'Malzemeyi düzenle',
        fromStock: 'Stoktan seç',
        name: 'Malzeme adı',
        nameMissing: 'Malzeme adını yaz.',
      };

/** Where a one-person business saves a job, the phone takes the goods from the stock. */
export const deductsFromStockOnSave = (isQuote: boolean, business: UserRecord) =>
  !isQuote && !isSalesRepresentative(business) && !business.isletme;

/** Who works alone also buys for a single job; in a team the stock knows what its material costs. */
export const asksForCost = (isQuote: boolean, business: UserRecord) => isQuote || !business.isletme;

interface StockNote extends Actor {
  isQuote: boolean;
  card: StockCardRecord | undefined;
  /** What stands in the sheet. */
  price: number;
}

/** Under the buttons once the line stands on a stock card. */
export function stockNote({ isQuote, person, business, card, price }: StockNote): string {
  const isRepresentative = isSalesRepresentative(business);
  const where = isQuote
    ? pricedGoodsText(isRepresentative, price, card?.satisFiyati ?? 0)
    : deductsFromStockOnSave(isQuote, business) && !isServiceCard(card)
      ? 'Stoktan seçildi; kaydedince stoktan düşülür.'
      : 'Stoktan seçildi.';
  const seesQuantities = !isRepresentative && mayUseStockAndSales(person, business);
  return card && seesQuantities ? `${where} ${stockAvailabilityText(card)}.` : where;
}

function pricedGoodsText(isRepresentative: boolean, price: number, priceToday: number): string {
  const [from, isToday, today] = isRepresentative
    ? ['Ürün listenden', 'son verdiğin fiyatlar geldi', 'son verdiğin fiyat']
    : ['Stoktan seçildi', 'fiyat stoktaki satış fiyatı', 'güncel satış fiyatı'];
  if (priceToday < 1) return `${from}.`;
  return price === priceToday ? `${from}; ${isToday}.` : `${from}; ${today} ${formatLira(priceToday)}.`;
}
