import type { AppointmentRecord } from '#/model/appointment';
import { appointmentMaterialList, followedByMaterialList } from '#/model/appointmentMaterialList';
import { isSameMaterialLine, type MaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestToMap } from '#/model/materialRequest';
import { countReadyRequestItems, isCancelledJobList } from '#/model/materialRequestState';
import type { Write } from '#/model/writes';

/** What the depot was asked for: nothing, something that hasn't been read yet, or a request. */
export type DepotRequest = MaterialRequestRecord | 'unread' | null;

/** Once the depot has laid everything out, the list stays; one that can't be seen may have got there. */
export const isMaterialListEditable = (request: DepotRequest) =>
  request === null || (request !== 'unread' && request.durum === 'bekliyor');

/** The depot may have found the stock card of a line that was typed by hand. */
export function withDepotStockMatch(line: MaterialLine, known: readonly MaterialLine[]): MaterialLine {
  if (line.stokId) return line;
  const { stokId } =
    known.find((one) => one.stokId && one.ad.trim() === line.ad.trim() && one.birim === line.birim) ?? line;
  return stokId ? { ...line, stokId } : line;
}

interface DepotList {
  visit: AppointmentRecord;
  lines: readonly MaterialLine[];
  request: DepotRequest;
  sentBy: string;
  now: Date;
}

/** The depot's list follows its appointment in the same batch. `path` is that of the request. */
export function depotListWrites(
  path: (id: string) => string,
  { visit, lines, request, sentBy, now }: DepotList,
): Write[] {
  if (request === 'unread') return [];
  const isEditable = isMaterialListEditable(request);
  if (lines.length === 0) return request && isEditable ? [{ path: path(request.id), delete: true }] : [];
  if (!visit.malzemeTalepId) return [];
  if (request && !isEditable) {
    if (request.durum === 'teslim') return [];
    const { isAdi, ...followed } = followedByMaterialList(visit);
    return [{ path: path(request.id), update: { ...followed, ...(isAdi && { isAdi }) } }];
  }
  const before = request?.kalemler ?? [];
  const asked = lines.map((line) => {
    const matched = withDepotStockMatch(line, before);
    const laidOut = before.some(
      (one) => one.hazir && one.miktar === matched.miktar && isSameMaterialLine(one, matched),
    );
    return { ...matched, hazir: laidOut, kaynak: '' as const };
  });
  const list = appointmentMaterialList(visit, asked, request?.gonderenAd || sentBy, request?.tarih ?? now);
  return [{ path: path(visit.malzemeTalepId), set: materialRequestToMap(list) }];
}

/** How far the depot is. */
export function depotStateNote(request: MaterialRequestRecord) {
  const { durum, kalemler } = request;
  const texts = {
    bekliyor: `Depoda ${countReadyRequestItems(request)}/${kalemler.length}`,
    hazir: 'Hazırlandı',
    teslim: 'Teslim edildi',
    iptal: 'İptal edildi',
    reddedildi: 'Depo onaylamadı',
  };
  const tone = durum === 'teslim' ? 'tamam' : durum === 'hazir' ? 'bilgi' : 'uyari';
  return { tone, text: isCancelledJobList(request) ? 'İş iptal edildi' : texts[durum] } as const;
}
