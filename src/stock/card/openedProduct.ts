import type { StockCardRecord } from '#/model/stockCard';
import { openProductForm, type ProductForm } from '#/stock/card/productForm';

/** A product in its editor: the card as it is known, what the fields began with, and what they hold now. */
interface OpenedProduct {
  card: StockCardRecord | undefined;
  start: ProductForm;
  form: ProductForm;
}

export function openProduct(card: StockCardRecord | undefined, initialBarcode?: string): OpenedProduct {
  const start = openProductForm(card, initialBarcode);
  return { card, start, form: start };
}

/**
 * The card changes while it is being edited: goods come in, accounting writes a price. Fields that nobody touched
 * follow. A quantity that was typed keeps what it was typed over, or goods that came in meanwhile would be lost.
 */
export function followCard(
  { card: before, start, form }: OpenedProduct,
  card: StockCardRecord,
): OpenedProduct {
  const latest = openProductForm(card);
  const isUntouched = ([key]: [string, unknown]) => {
    const field = key as keyof ProductForm;
    return form[field] === start[field];
  };
  const followed = { ...form, ...Object.fromEntries(Object.entries(latest).filter(isUntouched)) };
  if (!before || form.miktar === start.miktar) return { card, start: latest, form: followed };
  return {
    card: { ...card, miktar: before.miktar },
    start: { ...latest, miktar: start.miktar },
    form: followed,
  };
}
