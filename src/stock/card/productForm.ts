import { amountFieldText, enteredAmount } from '#/kit/text/money';
import { formatDecimalTr, roundAwayFromZero } from '#/kit/text/numbers';
import { enteredQuantity } from '#/kit/text/typedQuantity';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import { hasPackageUnit } from '#/model/stockLevel';
import type { PriceEditingRole } from '#/stock/card/priceEditingRole';

/** What stands in the editor: amounts and quantities as typed. */
export type ProductForm = ReturnType<typeof openProductForm>;

export function openProductForm(card: StockCardRecord | undefined, initialBarcode = '') {
  const { ad, marka, model, barkod, birim, kod, kategori, tedarikciId, tedarikciKodu, kartTuru, kdv } =
    card ?? stockCard.read('', { barkod: initialBarcode }, new Date(0));
  const inPackages = card !== undefined && hasPackageUnit(card);
  return {
    ...{ ad, marka, model, barkod, birim, kod, kategori, tedarikciId, tedarikciKodu, kartTuru, kdv },
    miktar: card ? formatDecimalTr(card.miktar) : '',
    kritik: card ? formatDecimalTr(card.kritik) : '',
    hedefMiktar: card && card.hedefMiktar > 0 ? formatDecimalTr(card.hedefMiktar) : '',
    alisFiyati: amountFieldText(card?.alisFiyati ?? 0),
    satisFiyati: amountFieldText(card?.satisFiyati ?? 0),
    inPackages,
    paketAdi: card?.paketAdi || 'tüp',
    paketMiktari: inPackages ? formatDecimalTr(card.paketMiktari) : '',
    paketFiyati: amountFieldText(card?.paketFiyati ?? 0),
  };
}

/**
 * What one piece costs when they are bought by the box; 0 while something is missing. Goods may have come at another
 * price since the box was written down: that one holds until somebody changes the box.
 */
export function unitCostFromPackage(form: ProductForm, opened: StockCardRecord | undefined): number {
  const { paketFiyati, paketMiktari } = form;
  const before = opened && openProductForm(opened);
  const isUntouched =
    before?.inPackages && before.paketFiyati === paketFiyati && before.paketMiktari === paketMiktari;
  if (isUntouched && opened!.alisFiyati > 0) return opened!.alisFiyati;
  const pieces = enteredQuantity(paketMiktari);
  return pieces > 0 ? roundAwayFromZero(enteredAmount(paketFiyati) / pieces) : 0;
}

interface Entered extends PriceEditingRole {
  id: string;
  /** As it was when the editor opened. */
  opened: StockCardRecord | undefined;
  /** What lies there is corrected by counting it. */
  isQuantityLocked: boolean;
  by: string;
}

export function productFromForm(form: ProductForm, entered: Entered): StockCardRecord {
  const { id, opened, pricesHidden, by } = entered;
  const before = opened ?? stockCard.read('', {}, new Date(0));
  const { inPackages, kdv, alisFiyati, satisFiyati, paketFiyati, ...written } = form;
  return {
    ...before,
    ...written,
    id,
    miktar: quantityOf(form, entered),
    kritik: enteredQuantity(form.kritik),
    hedefMiktar: enteredQuantity(form.hedefMiktar),
    paketAdi: inPackages ? form.paketAdi : '',
    paketMiktari: inPackages ? enteredQuantity(form.paketMiktari) : 0,
    ...(pricesHidden ? {} : pricesOf(form, opened)),
    onay: pricesHidden ? (opened?.onay ?? 'bekliyor') : '',
    kaynak: opened?.kaynak ?? (pricesHidden ? 'depo' : ''),
    isteyen: opened?.isteyen ?? (pricesHidden ? by : ''),
  };
}

/** A field that nobody touched keeps the decimals that it doesn't show. */
function quantityOf({ miktar }: ProductForm, { opened, accountingOnly, isQuantityLocked }: Entered): number {
  const before = opened?.miktar ?? 0;
  if (accountingOnly || isQuantityLocked) return before;
  return opened && miktar === formatDecimalTr(before) ? before : enteredQuantity(miktar);
}

function pricesOf(form: ProductForm, opened: StockCardRecord | undefined) {
  const { kdv, satisFiyati, inPackages } = form;
  const paketFiyati = inPackages ? enteredAmount(form.paketFiyati) : 0;
  const ownPrice = inPackages ? (opened?.alisFiyati ?? 0) : enteredAmount(form.alisFiyati);
  // Without a price for the box, what is known of the piece stays.
  const alisFiyati = paketFiyati > 0 ? unitCostFromPackage(form, opened) : ownPrice;
  return { kdv, satisFiyati: enteredAmount(satisFiyati), paketFiyati, alisFiyati };
}
