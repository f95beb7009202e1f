import { amountFieldText, enteredAmount } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { enteredQuantity } from '#/kit/text/typedQuantity';
import type { StockCardRecord } from '#/model/stockCard';
import { hasPackageUnit } from '#/model/stockLevel';

/** What stands in the dialog, as typed. */
export interface GoodsInForm {
  miktar: string;
  /** The quantity counts boxes, not pieces. */
  inPackages: boolean;
  birimFiyat: string;
  odenen: string;
  writesExpense: boolean;
}

/** What comes in, and for whom. */
export interface GoodsIn {
  card: StockCardRecord;
  /** Only who sees and writes costs is asked for the price. */
  asksPrice: boolean;
  /** A business with staff keeps prices without VAT, but pays with it. */
  isTeam: boolean;
}

export const openGoodsIn = ({ card, asksPrice }: GoodsIn, writesExpense: boolean): GoodsInForm => ({
  miktar: '',
  inPackages: hasPackageUnit(card),
  birimFiyat: asksPrice ? amountFieldText(card.alisFiyati) : '',
  odenen: '',
  writesExpense,
});

/** In the card's own unit. */
export const goodsInQuantity = (form: GoodsInForm, { paketMiktari }: StockCardRecord): number =>
  enteredQuantity(form.miktar) * (form.inPackages ? paketMiktari : 1);

const goodsInUnitPrice = ({ birimFiyat }: GoodsInForm, { card, asksPrice }: GoodsIn): number =>
  asksPrice ? enteredAmount(birimFiyat) : card.alisFiyati;

const vatFactor = ({ card, isTeam }: GoodsIn) => (isTeam ? 1 + Math.max(card.kdv, 0) / 100 : 1);

/** Goods may have come at another price since the box was written down. */
const givesUnitPrice = ({ paketFiyati, paketMiktari, alisFiyati }: StockCardRecord) =>
  paketFiyati > 0 && roundAwayFromZero(paketFiyati / paketMiktari) === alisFiyati;

/** After the quantity or the price was typed: what is paid for it, unless that comes to nothing. */
export function fillPaidAmount(form: GoodsInForm, goods: GoodsIn): GoodsInForm {
  const { card } = goods;
  const price = goodsInUnitPrice(form, goods);
  // The box has a price of its own, which the piece's rounded one doesn't give back.
  const isBoxPrice = form.inPackages && price === card.alisFiyati && givesUnitPrice(card);
  const amount = isBoxPrice
    ? enteredQuantity(form.miktar) * card.paketFiyati
    : goodsInQuantity(form, card) * price;
  const paid = roundAwayFromZero(amount * vatFactor(goods));
  return paid > 0 ? { ...form, odenen: amountFieldText(paid) } : form;
}

/** After the paid amount was typed: what a piece of it cost. */
export function fillUnitPriceFromPaid(form: GoodsInForm, goods: GoodsIn): GoodsInForm {
  const quantity = goodsInQuantity(form, goods.card);
  if (!goods.asksPrice || quantity <= 0) return form;
  const price = roundAwayFromZero(enteredAmount(form.odenen) / quantity / vatFactor(goods));
  return price > 0 ? { ...form, birimFiyat: amountFieldText(price) } : form;
}

export interface GoodsInEntry {
  /** In the card's own unit. */
  quantity: number;
  /** Of a piece; 0 when it isn't known. */
  price: number;
  /** 0 when no expense is written. */
  paid: number;
}

export function goodsInEntry(form: GoodsInForm, goods: GoodsIn): GoodsInEntry {
  return {
    quantity: goodsInQuantity(form, goods.card),
    price: goods.asksPrice ? goodsInUnitPrice(form, goods) : 0,
    paid: form.writesExpense ? enteredAmount(form.odenen) : 0,
  };
}
