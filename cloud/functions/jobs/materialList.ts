/*
 * Turns the state of one visit into the writes its material list needs and leaves committing them
 * to the caller. A visit without malzemeTalepId gets a first list, and the id stored on it sends
 * later runs down the branch that updates that list or starts a further one. An empty array means
 * nothing has to change.
 */
import type { AppointmentRecord } from '#/model/appointment';
import { appointmentMaterialList, followedByMaterialList } from '#/model/appointmentMaterialList';
import { type MaterialRequestRecord, materialRequestToMap } from '#/model/materialRequest';
import { isListRequest } from '#/model/materialRequestState';
import { currentActorName } from '#/model/rights';
import { readUserProfile } from '#/model/user';
import type { Write } from '#/model/writes';
import { neededAgain } from '#cloud/functions/material/neededAgain';
import type { Reader } from '#cloud/functions/reader';

/** Planners may give a job but not write to the depot, so their list is sent here; an existing one keeps up. */
export async function materialList(
  visit: AppointmentRecord,
  requests: readonly MaterialRequestRecord[],
  by: string,
  root: string,
  read: Reader,
  now: Date,
): Promise<Write[]> {
  const { id, tur, durum, teklifId, malzemeListesi, malzemeTalepId, aciklama } = visit;
  const newList = (listId: string, list: Omit<MaterialRequestRecord, 'id'>): Write[] => [
    { path: `${root}/malzemeTalepleri/${listId}`, set: materialRequestToMap(list) },
    { path: `${root}/randevular/${id}`, update: { malzemeTalepId: listId } },
  ];
  const owner = await read.document(root);
  if (!owner?.isletme || tur !== 'is' || durum === 'tamam' || durum === 'iptal') return [];

  if (malzemeTalepId) {
    const list = requests.find((one) => one.id === malzemeTalepId);
    // A linked list absent from requests ends the run, so it is not created again.
    if (!list) return [];
    if (list.durum !== 'bekliyor' && list.durum !== 'hazir') {
      const lines = neededAgain(visit, requests);
      if (lines.length === 0) return [];
      const again = appointmentMaterialList(visit, lines, list.gonderenAd, now);
      // The count suffix keeps the earlier document from being overwritten: with two list
      // requests, liste_7 is followed by liste_7_2.
      return newList(`${malzemeTalepId}_${requests.filter(isListRequest).length}`, again);
    }
    const followed = followedByMaterialList(visit);
    // Key order matters, because the JSON strings below match only if these keys come in the order
    // followedByMaterialList gives them.
    const current = { ustaUid: list.ustaUid, ustaAd: list.ustaAd, zaman: list.zaman, isAdi: list.isAdi };
    // A blank aciklama leaves the list's present isAdi in place.
    const update = aciklama.trim() ? followed : { ...followed, isAdi: list.isAdi };
    if (JSON.stringify(update) === JSON.stringify(current)) return [];
    return [{ path: `${root}/malzemeTalepleri/${list.id}`, update }];
  }

  if (!teklifId || malzemeListesi.length === 0) return [];
  const writer = by ? await read.document(`users/${by}`) : undefined;
  const business = readUserProfile(root.slice('users/'.length), owner);
  const sentBy = writer ? currentActorName(readUserProfile(by, writer), business) : '';
  // The id derives from the visit, so a repeated run targets the same document.
  return newList(`liste_${id}`, appointmentMaterialList(visit, malzemeListesi, sentBy, now));
}
