import { amountFieldText, enteredAmount } from '#/kit/text/money';
import { formatDecimalTr, parseQuantityText, smallUnits } from '#/kit/text/numbers';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { LineItem } from '#/model/lineItem';
import { offeredCostOf, type StockCardRecord } from '#/model/stockCard';
import { findItemByNameOrCode } from '#/model/stockSearch';
import type { OfferedLine } from '#/quotes/lines/earlierLines';

/** What the fields of a line hold, as typed. */
export interface LineForm {
  stokId: string | null;
  /** Also before its name was written anew: the price is still that of the product. */
  hadCard: boolean;
  ad: string;
  birim: string;
  miktar: string;
  /** The quantity is typed in grams, millilitres or centimetres. */
  inSmallUnit: boolean;
  birimFiyat: string;
  birimMaliyet: string;
  /** What the stock card says; the line keeps it where nobody is asked for its cost. */
  stockCost: number;
}

export function formOfLine(line: LineItem | undefined, cards: readonly StockCardRecord[]): LineForm {
  const { stokId = null, ad = '', birim = 'adet', miktar = 1, birimFiyat = 0, birimMaliyet = 0 } = line ?? {};
  const card = cards.find((one) => one.id === stokId);
  const stockCost = birimMaliyet >= 1 || !card ? birimMaliyet : offeredCostOf(card);
  const smaller = smallUnits.get(birim);
  const small =
    smaller && line && miktar < 1 && miktar * smaller.factor >= leastInSmallUnit({ ad, birim })
      ? smaller
      : undefined;
  return {
    stokId,
    hadCard: stokId !== null,
    ad,
    birim,
    miktar: formatDecimalTr(miktar * (small?.factor ?? 1)),
    inSmallUnit: small !== undefined,
    birimFiyat: amountFieldText(birimFiyat),
    birimMaliyet: amountFieldText(stockCost),
    stockCost,
  };
}

/** Gas is bought by the kilo and filled in by the gram: "R410A", "r 32". */
export const isRefrigerantGasLine = (name: string, unit: string) =>
  unit === 'kg' && /gaz|freon|(^|[^a-z0-9])r\s?-?\d{2,4}/.test(toLowerCaseTr(name));

export function withStockCard(form: LineForm, card: StockCardRecord): LineForm {
  const isGas = isRefrigerantGasLine(card.ad, card.birim);
  const cost = offeredCostOf(card);
  // What was written by hand is that product, at the price that was agreed. Another product has another price.
  const isSameProduct = !form.hadCard && form.birim === card.birim;
  return {
    stokId: card.id,
    hadCard: true,
    ad: card.ad,
    birim: card.birim,
    miktar: isGas ? '' : withSmallUnit(form, false).miktar,
    inSmallUnit: isGas,
    birimFiyat: (isSameProduct && form.birimFiyat) || amountFieldText(card.satisFiyati),
    birimMaliyet: amountFieldText(cost),
    stockCost: cost,
  };
}

/**
 * A product may be worded anew for the customer. Whoever deletes its name first writes about another one, which
 * must not leave the shelf, or cost, as the old one.
 */
export const withName = (form: LineForm, ad: string): LineForm =>
  form.stokId && ad.trim().length <= 1
    ? { ...form, ad, stokId: null, stockCost: 0, birimMaliyet: '' }
    : { ...form, ad };

/** A suggestion is taken as from the stock, in the words and at the price that it showed. */
export function withOfferedLine(form: LineForm, { card, ad, birim, fiyat }: OfferedLine): LineForm {
  const taken = card ? withStockCard(form, card) : withUnit(form, birim);
  return { ...taken, ad, birimFiyat: amountFieldText(fiyat) };
}

/**
 * Less was meant in the large unit. The cylinder's scales say kilos: "0,35" is no third of a gram, and nobody fills in
 * "1,2" or "2" grams of gas.
 */
const leastInSmallUnit = ({ ad, birim }: Pick<LineForm, 'ad' | 'birim'>) =>
  isRefrigerantGasLine(ad, birim) ? 10 : 1;

/** In the line's own unit. Null when it can't be read. */
export function quantityInBaseUnit({ ad, miktar, birim, inSmallUnit }: LineForm): number | null {
  const quantity = parseQuantityText(miktar);
  if (quantity === null) return null;
  const isSmall = inSmallUnit && quantity >= leastInSmallUnit({ ad, birim });
  const factor = (isSmall && smallUnits.get(birim)?.factor) || 1;
  return quantity / factor;
}

/** What was typed goes on meaning the same. */
export function withSmallUnit(form: LineForm, inSmallUnit: boolean): LineForm {
  const quantity = quantityInBaseUnit(form);
  const factor = (inSmallUnit && smallUnits.get(form.birim)?.factor) || 1;
  return {
    ...form,
    inSmallUnit,
    miktar: quantity === null ? form.miktar : formatDecimalTr(quantity * factor),
  };
}

export const withUnit = (form: LineForm, birim: string): LineForm => ({
  ...form,
  birim,
  inSmallUnit: form.inSmallUnit && smallUnits.has(birim),
});

/**
 * Somebody who types the name of a product means that product. Not one that is counted in another unit: whoever
 * wants that writes by hand on purpose.
 */
export function linkedByName(form: LineForm, cards: readonly StockCardRecord[]): LineForm {
  const ofUnit = cards.filter(({ birim }) => birim === form.birim);
  const card = form.stokId ? undefined : findItemByNameOrCode(ofUnit, form.ad);
  if (!card) return form;
  const cost = offeredCostOf(card);
  return {
    ...form,
    stokId: card.id,
    stockCost: form.stockCost || cost,
    birimMaliyet: enteredAmount(form.birimMaliyet) === 0 ? amountFieldText(cost) : form.birimMaliyet,
  };
}

/** Its cost is what was typed, or what the stock knows where nobody is asked. */
export const lineFromForm = (form: LineForm, asksForCost: boolean): LineItem => ({
  stokId: form.stokId,
  ad: form.ad.trim(),
  miktar: quantityInBaseUnit(form) ?? 0,
  birim: form.birim,
  birimFiyat: enteredAmount(form.birimFiyat),
  birimMaliyet: asksForCost ? enteredAmount(form.birimMaliyet) : form.stockCost,
});
