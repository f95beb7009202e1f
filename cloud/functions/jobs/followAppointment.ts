import { type AppointmentRecord, appointment } from '#/model/appointment';
import { contractIdFromVisitId } from '#/model/contract';
import { materialRequest } from '#/model/materialRequest';
import { type QuoteRecord, quote } from '#/model/quote';
import { plus, type Write } from '#/model/writes';
import { cancelledVisit, reopenedVisit } from '#cloud/functions/jobs/cancelledVisit';
import { jobCosts, workOfVisit } from '#cloud/functions/jobs/jobCosts';
import { materialList } from '#cloud/functions/jobs/materialList';
import { missingAmount } from '#cloud/functions/jobs/missingAmount';
import { soldWorkCosts } from '#cloud/functions/jobs/soldWorkCosts';
import { goodsWithAnother } from '#cloud/functions/material/goodsWithAnother';
import { requestOfVisit } from '#cloud/functions/material/requestOfVisit';
import type { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

/** What follows from a saved appointment: the depot's list, the sale behind it, the contract's count, its amount. */
export const followAppointment = trigger({
  name: 'randevuIzle',
  documents: 'users/{business}/randevular/{id}',
  repeats: 'anew',
  async run({ path, business, documentId, before, after, by }, read, { now }) {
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
    const isOtherWork = workOfVisit(before, now) !== workOfVisit(after, now);
    if (isOtherWork && (await read.document(root))?.isletme) {
      writes.push(...(await jobCosts(gone.isId, documentId, root, read, now)));
    }
    return writes.length > 0 ? { writes } : undefined;
  },
});

const deletion = (path: string): Write => ({ path, delete: true });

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
