import { enteredAmount } from '#/kit/text/money';
import { searchKey, toLowerCaseTr } from '#/kit/text/turkish';
import { enteredQuantity, unreadableQuantity } from '#/kit/text/typedQuantity';
import type { StockCardRecord } from '#/model/stockCard';
import type { ProductForm } from '#/stock/card/productForm';

/** Why the product can't be saved as it stands. `others` are all other cards, archived ones too. */
export function productProblem(
  form: ProductForm,
  { others, needsSalePrice }: { others: readonly StockCardRecord[]; needsSalePrice: boolean },
): string | null {
  const { ad, inPackages, paketAdi, paketMiktari, birim, satisFiyati } = form;
  if (ad.trim() === '') return 'Ürün adını yaz.';
  const unreadable = unreadableQuantity([
    ...(form.kartTuru === 'hizmet'
      ? []
      : [
          { name: 'Stokta', typed: form.miktar },
          { name: 'Uyarı sınırı', typed: form.kritik },
          { name: 'Satın alma hedefi', typed: form.hedefMiktar },
        ]),
    ...(inPackages ? [{ name: `1 ${paketAdi} kaç ${birim}`, typed: paketMiktari }] : []),
  ]);
  if (unreadable) return unreadable;
  if (inPackages && enteredQuantity(paketMiktari) <= 0) return `1 ${paketAdi} kaç ${birim}, yaz.`;
  if (needsSalePrice && enteredAmount(satisFiyati) < 1) return 'Onaylamadan önce satış fiyatını yaz.';
  const code = toLowerCaseTr(form.kod.trim());
  const namesake = code && others.find((card) => toLowerCaseTr(card.kod) === code);
  return namesake ? `Bu stok kodu başka bir kartta var: ${namesake.ad}.` : null;
}

export interface DuplicateCardMatch {
  /** Else by its name. */
  byBarcode: boolean;
  card: StockCardRecord;
}

/** A second card for the same thing divides its stock and its cost. What nobody changed isn't asked about. */
export function findDuplicateCard(
  { ad, barkod }: Pick<ProductForm, 'ad' | 'barkod'>,
  others: readonly StockCardRecord[],
  opened: StockCardRecord | undefined,
): DuplicateCardMatch | null {
  const code = barkod.trim();
  const sameCode =
    code !== '' && code !== opened?.barkod.trim() && others.find((card) => card.barkod.trim() === code);
  if (sameCode) return { byBarcode: true, card: sameCode };
  const name = searchKey(ad);
  const sameName =
    name !== '' && name !== searchKey(opened?.ad ?? '') && others.find((card) => searchKey(card.ad) === name);
  return sameName ? { byBarcode: false, card: sameName } : null;
}
