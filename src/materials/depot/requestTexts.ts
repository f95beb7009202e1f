/*
 * Turns a material request into the short Turkish texts that describe it: status, title, detail
 * and quantities. The functions keep no state and derive everything from the record passed in.
 * Where several cases could apply, the first match wins, so the order of the checks is part of the
 * behaviour. Quantities go through quantityOf, which the return and stock code uses too, so they
 * read alike everywhere.
 */
import type { StatusTone } from '#/kit/statusTone';
import { formatDayMonthTime } from '#/kit/text/dates';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { MaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestSummary } from '#/model/materialRequest';
import {
  countReadyRequestItems,
  isCancelledJobList,
  isLeftByFinishedJob,
  isListRequest,
  isVehicleRestockList,
} from '#/model/materialRequestState';

type Request = MaterialRequestRecord;

/**
 * Needs only quantity and unit, so stock cards can be passed as well as lines.
 */
export const quantityOf = ({ miktar, birim }: Pick<MaterialLine, 'miktar' | 'birim'>) =>
  formatQuantityWithUnit(birim, miktar).trim();
export const lineText = (line: MaterialLine) => `• ${line.ad}: ${quantityOf(line)}`;

/**
 * A list request is either for a job or for restocking a vehicle; this picks the first kind.
 */
export const isJobList = (request: Request) => isListRequest(request) && !isVehicleRestockList(request);

/**
 * With 2 of 5 lines ready this gives "2/5".
 */
export const readyCount = (request: Request) =>
  `${countReadyRequestItems(request)}/${request.kalemler.length}`;

/** How far the depot is with it. */
export function requestStatus(request: Request): { text: string; tone: StatusTone } {
  // Stands first because a cancelled job overrides any progress: even a list marked ready has to
  // go back on the shelf.
  if (isCancelledJobList(request)) return { text: 'İş iptal edildi · rafa geri koy', tone: 'uyari' };
  if (isLeftByFinishedJob(request)) return { text: 'İş bitti', tone: 'bilgi' };
  if (request.tur === 'iade') return { text: 'İade geliyor', tone: 'uyari' };
  // Checked before the list case, so a ready list no longer shows its count.
  if (request.durum === 'hazir') return { text: 'Hazır, teslim bekliyor', tone: 'bilgi' };
  if (isListRequest(request)) return { text: `Hazırlanıyor ${readyCount(request)}`, tone: 'uyari' };
  return { text: 'Depoda bekliyor', tone: 'uyari' };
}

export function requestTitle(request: Request): string {
  const { tur, ustaAd, musteriAd, isAdi, kalemler } = request;
  // Has to come before the general list case, which would title it by customer and job.
  if (isVehicleRestockList(request)) return `Araç yenileme · ${ustaAd}`;
  if (isListRequest(request)) return joinNonBlankWithDot([musteriAd.trim() || 'Müşteri', isAdi.trim()]);
  return tur === 'iade' ? `İade · ${kalemler.length} kalem` : materialRequestSummary(request);
}

/** Whose it is, and by when it is needed. */
export function requestDetail(request: Request): string {
  const { ustaAd, musteriAd, neden, tarih, zaman } = request;
  if (isJobList(request)) {
    const technician = `Usta: ${ustaAd.trim() || 'atanmadı'}`;
    // Without a planned time the second part is empty and drops out.
    return joinNonBlankWithDot([technician, zaman ? `İş: ${formatDayMonthTime(zaman)}` : '']);
  }
  // Its title names the technician already.
  if (isVehicleRestockList(request)) return formatDayMonthTime(zaman ?? tarih);
  return joinNonBlankWithDot([ustaAd || 'Usta atanmadı', musteriAd, neden, formatDayMonthTime(tarih)]);
}

/** Goods that come from a wholesaler, or go to a customer. */
export function goodsTexts({ tur, tedarikciAd, musteriAd, faturaNo, gonderenAd, tarih }: Request) {
  // Anything other than 'kabul' is worded as a delivery to a customer.
  const isReceipt = tur === 'kabul';
  return {
    title: isReceipt
      ? `Mal kabul · ${tedarikciAd || 'Toptancı'}`
      : `Müşteriye teslim · ${musteriAd || 'Perakende'}`,
    status: isReceipt ? 'Mal bekleniyor' : 'Teslim bekliyor',
    detail: joinNonBlankWithDot([
      isReceipt && faturaNo ? `Fatura ${faturaNo}` : '',
      gonderenAd,
      formatDayMonthTime(tarih),
    ]),
  };
}
