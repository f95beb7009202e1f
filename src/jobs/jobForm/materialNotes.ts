import { formatQuantityAndUnit, smallUnits } from '#/kit/text/numbers';
import { equalsFoldedTr } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import type { LineItem } from '#/model/lineItem';
import { type MaterialLine, onceEach, quantityOf } from '#/model/materialLine';
import { isRefrigerantGasLine } from '#/quotes/lines/lineForm';

/** Gas in grams, as the line's sheet asks for it: kilos copied from here would be charged as grams. */
function goodsText({ ad, miktar, birim }: MaterialLine): string {
  const small = isRefrigerantGasLine(ad, birim) ? smallUnits.get(birim) : undefined;
  const quantity = small
    ? formatQuantityAndUnit(miktar * small.factor, small.unit)
    : formatQuantityAndUnit(miktar, birim);
  return `${quantity} ${ad}`;
}

/** Fetched by two people, a product stands there twice: whoever copies this would take that for a slip. */
const goodsTexts = (lines: readonly MaterialLine[]) =>
  onceEach(lines)
    .map((line) => goodsText({ ...line, miktar: quantityOf(line, lines) }))
    .join(', ');

/** What the technician wrote down on site, for whoever puts a price on it. */
export const usedMaterialText = (used: readonly MaterialLine[]) =>
  used.length > 0 ? `Usta kullandı: ${goodsTexts(used)}` : 'Usta malzeme kullanmadığını yazdı.';

const isSameGoods = (a: MaterialLine, b: Pick<LineItem, 'ad' | 'stokId'>) =>
  (a.stokId !== null && a.stokId === b.stokId) || equalsFoldedTr(a.ad.trim(), b.ad.trim());

/**
 * What was planned for a visit, while nobody has said whether it was used: the depot may book it late, and then the
 * technician was never asked. `isAtDepot` while it hasn't. Empty when there is nothing of it that isn't on the job yet.
 */
export function plannedMaterialText(
  { malzemeListesi, kullanilan }: Pick<AppointmentRecord, 'malzemeListesi' | 'kullanilan'>,
  written: readonly LineItem[],
  isAtDepot: boolean,
): string {
  // What came out of his vehicle says nothing of the depot's goods, nor does a part that was fetched before them. An
  // empty list does.
  const saysNothing = ({ kaynak }: MaterialLine) => kaynak === 'arac' || (kaynak === 'depo' && isAtDepot);
  const isAnswered = kullanilan && (kullanilan.length === 0 || !kullanilan.every(saysNothing));
  if (isAnswered) return '';
  const known = [...(kullanilan ?? []), ...written];
  const open = malzemeListesi.filter((line) => !known.some((one) => isSameGoods(line, one)));
  return open.length > 0 ? `Bu işe planlanan: ${goodsTexts(open)}. Kullanıldıysa yaz.` : '';
}
