import type { DepotRequest } from '#/jobs/editor/depotList';
import { formatQuantityAndUnit, smallUnits } from '#/kit/text/numbers';
import { equalsFoldedTr } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import type { LineItem } from '#/model/lineItem';
import { type MaterialLine, onceEach, quantityOf } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { awaitsTechnicianConfirmation, isSupplyAtDepot } from '#/model/materialRequestState';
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

/** The depot books late, or the technician hasn't said what he got: then nobody has asked him what he used of it. */
const isUncounted = (list: MaterialRequestRecord) =>
  list.kullanilan === null && (isSupplyAtDepot(list) || awaitsTechnicianConfirmation(list));

/**
 * What was planned for a visit, while nobody has said whether it was used. Empty when there is nothing of it that isn't
 * on the job yet.
 */
export function plannedMaterialText(
  { malzemeListesi, kullanilan, yapan }: Pick<AppointmentRecord, 'malzemeListesi' | 'kullanilan' | 'yapan'>,
  written: readonly LineItem[],
  request: DepotRequest,
): string {
  const list = request === 'unread' ? null : request;
  // Who ended the visit himself named all its parts.
  const isOpen = kullanilan ? !yapan && list !== null && isUncounted(list) : list?.durum !== 'iptal';
  if (!isOpen) return '';
  const known = [...(kullanilan ?? []).filter(({ kaynak }) => kaynak === 'arac'), ...written];
  const open = (list?.kalemler ?? malzemeListesi).filter(
    (line) => !known.some((one) => isSameGoods(line, one)),
  );
  return open.length > 0 ? `Bu işe planlanan: ${goodsTexts(open)}. Kullanıldıysa yaz.` : '';
}
