import type { AppointmentRecord } from '#/model/appointment';
import { appointmentMaterialList } from '#/model/appointmentMaterialList';
import {
  isSameMaterialLine,
  type MaterialLine,
  materialLines,
  withDepotStockMatch,
} from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestToMap } from '#/model/materialRequest';
import { countReadyRequestItems, isCancelledJobList } from '#/model/materialRequestState';
import type { Write } from '#/model/writes';

/** What the depot was asked for: nothing, something that hasn't been read yet, or a request. */
export type DepotRequest = MaterialRequestRecord | 'unread' | null;

/** Once the depot has laid everything out, the list stays; one that can't be seen may have got there. */
export const isMaterialListEditable = (request: DepotRequest) =>
  request === null || (request !== 'unread' && request.durum === 'bekliyor');

export const isSameList = (a: readonly MaterialLine[], b: readonly MaterialLine[]) =>
  JSON.stringify(materialLines.write([...a])) === JSON.stringify(materialLines.write([...b]));

/** The depot was done before a change of its list was saved: the technician mustn't count on it. */
export function unsentMaterialText(typed: readonly MaterialLine[], sent: readonly MaterialLine[]): string {
  if (isSameList(typed, sent)) return '';
  const added = typed.filter((line) => !sent.some((one) => isSameMaterialLine(one, line)));
  return added.length > 0
    ? `Depo listeyi bu arada hazırladı; listeye girmedi: ${added.map(({ ad }) => ad).join(', ')}.`
    : 'Depo listeyi bu arada hazırladı; listede yaptığın değişiklik gitmedi.';
}

interface DepotList {
  visit: AppointmentRecord;
  lines: readonly MaterialLine[];
  /** Nobody has changed a line of it here; the depot may be at work on them. */
  isUntouched: boolean;
  request: DepotRequest;
  sentBy: string;
  now: Date;
}

/**
 * What the depot is to get ready, in one batch with the appointment. Whom and which day it is for, the server takes along:
 * written here, a list that was handed over meanwhile would have both refused. `path` is that of the request.
 */
export function depotListWrites(
  path: (id: string) => string,
  { visit, lines, isUntouched, request, sentBy, now }: DepotList,
): Write[] {
  if (request === 'unread') return [];
  const isEditable = isMaterialListEditable(request);
  if (lines.length === 0) return request && isEditable ? [{ path: path(request.id), delete: true }] : [];
  if (!visit.malzemeTalepId) return [];
  if (request && (!isEditable || isUntouched)) return [];
  const before = request?.kalemler ?? [];
  const asked = lines.map((line) => {
    const matched = withDepotStockMatch(line, before);
    const laidOut = before.some(
      (one) => one.hazir && one.miktar === matched.miktar && isSameMaterialLine(one, matched),
    );
    return { ...matched, hazir: laidOut, kaynak: '' as const };
  });
  if (request) {
    const kalemler = materialLines.write(asked);
    return [{ path: path(request.id), update: { kalemler, adet: asked.length } }];
  }
  const list = appointmentMaterialList(visit, asked, sentBy, now);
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
