import { type AppointmentRecord, appointment } from '#/model/appointment';
import { appointmentMaterialList, followedByMaterialList } from '#/model/appointmentMaterialList';
import { contractIdFromVisitId } from '#/model/contract';
import { type MaterialRequestRecord, materialRequest, materialRequestToMap } from '#/model/materialRequest';
import { isListRequest } from '#/model/materialRequestState';
import { type QuoteRecord, quote } from '#/model/quote';
import { currentActorName } from '#/model/rights';
import { readUserProfile } from '#/model/user';
import { plus, type Write } from '#/model/writes';
import { cancelledVisit, reopenedVisit } from '#cloud/functions/jobs/cancelledVisit';
import { missingAmount } from '#cloud/functions/jobs/missingAmount';
import { soldWorkCosts } from '#cloud/functions/jobs/soldWorkCosts';
import { goodsWithAnother } from '#cloud/functions/material/goodsWithAnother';
import { neededAgain } from '#cloud/functions/material/neededAgain';
import { requestOfVisit } from '#cloud/functions/material/requestOfVisit';
import type { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

/** What follows from a saved appointment: the depot's list, the sale behind it, the contract's count, its amount. */
export const followAppointment = trigger({
  name: 'randevuIzle',
  documents: 'users/{business}/randevular/{id}',
  repeats: 'anew',
  async run({ path, business, documentId, before, by }, read, { now }) {
    const root = `users/${business}`;
    const visit = await read.record(appointment, path);
    const gone = visit ?? (before && appointment.read(documentId, before, now));
    if (!gone) return undefined;
    const requests = await read.records(materialRequest, `${root}/malzemeTalepleri`, (all) =>
      all.where('randevuId', '==', documentId),
    );

    const writes: Write[] = [];
    if (!visit || visit.durum === 'iptal') {
      writes.push(...(await cancelledVisit(gone, requests, root, read)));
      // What was booked for them goes back to where it came from.
      if (!visit) writes.push(...requests.map(({ id }) => deletion(`${root}/malzemeTalepleri/${id}`)));
    } else {
      writes.push(...(await reopenedVisit(visit, requests, root, read)));
      writes.push(...(await materialList(visit, requests, by, root, read, now)));
      writes.push(...requests.flatMap((one) => requestOfVisit(one, visit, root)));
      writes.push(...(await missingAmount(visit, before, root, read)));
    }
    if (visit) writes.push(...goodsWithAnother(visit, requests, root));
    const justFinished = visit?.durum === 'tamam' && before?.durum !== 'tamam';
    if (justFinished) writes.push(...(await finishedVisit(visit, root, read, now)));
    if (visit?.durum === 'tamam' || before?.durum === 'tamam') {
      writes.push(...(await soldWorkCosts(gone.teklifId, root, read, now)));
    }
    return writes.length > 0 ? { writes } : undefined;
  },
});

const deletion = (path: string): Write => ({ path, delete: true });

/** Planners may give a job but not write to the depot, so their list is sent here; an existing one keeps up. */
async function materialList(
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
  if (!owner?.isletme || tur !== 'is' || durum === 'tamam') return [];

  if (malzemeTalepId) {
    const list = requests.find((one) => one.id === malzemeTalepId);
    if (!list) return [];
    if (list.durum !== 'bekliyor' && list.durum !== 'hazir') {
      const lines = neededAgain(visit, requests);
      if (lines.length === 0) return [];
      const again = appointmentMaterialList(visit, lines, list.gonderenAd, now);
      return newList(`${malzemeTalepId}_${requests.filter(isListRequest).length}`, again);
    }
    const followed = followedByMaterialList(visit);
    const current = { ustaUid: list.ustaUid, ustaAd: list.ustaAd, zaman: list.zaman, isAdi: list.isAdi };
    const update = aciklama.trim() ? followed : { ...followed, isAdi: list.isAdi };
    if (JSON.stringify(update) === JSON.stringify(current)) return [];
    return [{ path: `${root}/malzemeTalepleri/${list.id}`, update }];
  }

  if (!teklifId || malzemeListesi.length === 0) return [];
  const writer = by ? await read.document(`users/${by}`) : undefined;
  const business = readUserProfile(root.slice('users/'.length), owner);
  const sentBy = writer ? currentActorName(readUserProfile(by, writer), business) : '';
  return newList(`liste_${id}`, appointmentMaterialList(visit, malzemeListesi, sentBy, now));
}

async function finishedVisit(
  { id, teklifId, verilenTeklifId }: AppointmentRecord,
  root: string,
  read: Reader,
  now: Date,
): Promise<Write[]> {
  const writes: Write[] = [];
  const contractId = contractIdFromVisitId(id);
  const counted = `${root}/islenen/ziyaret_${id}`;
  const contractPath = `${root}/sozlesmeler/${contractId}`;
  if (contractId && !(await read.document(counted)) && (await read.document(contractPath))) {
    writes.push(
      { path: contractPath, update: { ziyaretSayisi: plus(1) } },
      { path: counted, set: { sayildi: true } },
    );
  }
  const quoteId = teklifId ?? verilenTeklifId;
  const path = `${root}/teklifler/${quoteId}`;
  const sale = quoteId ? await read.record(quote, path) : undefined;
  // What was only offered on this visit may have another day for its work.
  if (sale && isDeliveredOnSite(sale) && (teklifId || sale.randevuId === id)) {
    writes.push({ path, update: { teslim: 'tamam', teslimTarihi: now } });
  }
  return writes;
}

/** Goods sold at the customer's home are brought with the work. */
const isDeliveredOnSite = ({ isyeriDisi, teslim, durum }: QuoteRecord) =>
  isyeriDisi && durum === 'kabul' && teslim !== 'tamam';
