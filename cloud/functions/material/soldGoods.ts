import type { LineItem } from '#/model/lineItem';
import { type MaterialLine, materialLines, newMaterialLine } from '#/model/materialLine';
import type { QuoteRecord } from '#/model/quote';
import type { Fields } from '#/model/writes';

/** Whether the depot's list holds what was sold. A line that was sold by name alone may have got its card there. */
export const isSameGoods = (list: readonly MaterialLine[], sold: readonly LineItem[]): boolean =>
  list.length === sold.length &&
  sold.every((line, index) => {
    const { ad, birim, miktar, stokId } = list[index]!;
    const isSameCard = !line.stokId || line.stokId === stokId;
    return isSameCard && ad.trim() === line.ad.trim() && birim === line.birim && miktar === line.miktar;
  });

/** For the request that waits in the depot. What was laid out for another list has to be looked at again. */
export function handOverOf({ malzemeler }: Pick<QuoteRecord, 'malzemeler'>): Fields {
  const lines = malzemeler.map(newMaterialLine);
  return { kalemler: materialLines.write(lines), adet: lines.length, durum: 'bekliyor' };
}
