import { appointment } from '#/model/appointment';
import { customer, customerDisplayName } from '#/model/customer';
import { job } from '#/model/job';
import { jobCostEntry } from '#/model/jobCostEntry';
import { dayOfWork } from '#/model/jobOfVisit';
import { goodsAmong, type LineItem } from '#/model/lineItem';
import {
  leastQuantity,
  type MaterialLine,
  newMaterialLine,
  onceEach,
  quantityOf,
} from '#/model/materialLine';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';
import { materialCosts, notedCost } from '#cloud/functions/stock/materialCosts';
import { readUnitCosts } from '#cloud/functions/stock/unitCosts';

/**
 * What the cost of a job, or of a visit, follows from. Nothing is worked out anew while that stays the same: a month that
 * is over must not change with a late payment or approval.
 */
export function workOfJob(fields: Fields | undefined, now: Date): string {
  const { malzemeler, tarih, randevuId, iptal } = job.read('', fields ?? {}, now);
  const goods = goodsAmong(malzemeler).map(({ stokId, ad, miktar }) => [stokId, ad, miktar]);
  return JSON.stringify([goods, tarih, randevuId, iptal !== null]);
}
export function workOfVisit(fields: Fields | undefined, now: Date): string {
  const { durum, kullanilan, isId, teklifId } = appointment.read('', fields ?? {}, now);
  return durum === 'tamam' ? JSON.stringify([kullanilan, isId, teklifId]) : '';
}

/**
 * What work cost a team that didn't sell it before: the goods on its job, and what its finished visit used besides. That
 * stands under the job's id, and under the visit's as long as nobody has written a job.
 */
export async function jobCosts(
  jobId: string | null,
  visitId: string | null,
  root: string,
  read: Reader,
  now: Date,
): Promise<Write[]> {
  const written = jobId ? await read.record(job, `${root}/isler/${jobId}`) : undefined;
  const visit = visitId ? await read.record(appointment, `${root}/randevular/${visitId}`) : undefined;
  const work = written ?? (visit && { ...visit, tarih: dayOfWork(visit) });
  const goods = written && !written.iptal ? goodsAmong(written.malzemeler) : [];
  // Costs on its own lines are those of a job from before they were kept apart: that one stays as it was.
  const isOlder = written?.malzemeler.some((line) => line.birimMaliyet > 0);
  const usesMore = visit?.durum === 'tamam' && !visit.teklifId && visit.isId === jobId && !isOlder;
  const besides = usesMore ? usedBesides(visit.kullanilan ?? [], written?.malzemeler ?? []) : [];
  const lines = [...goods, ...besides];

  const pathOf = (id: string) => `${root}/isMaliyetleri/${id}`;
  const stored = [];
  for (const id of [jobId, visitId]) {
    const entry = id ? await read.record(jobCostEntry, pathOf(id)) : undefined;
    if (entry) stored.push(entry);
  }
  const ended = stored.filter(({ id }) => lines.length === 0 || id !== work?.id);
  const writes: Write[] = ended.map(({ id }) => ({ path: pathOf(id), delete: true }));
  if (!work || lines.length === 0) return writes;

  const costOf = await readUnitCosts(
    lines.map((line) => line.stokId),
    root,
    read,
  );
  // What was used then cost what it cost then. Older jobs say so in their own lines.
  const known = [...stored.flatMap(({ kalemler }) => kalemler), ...goods];
  const buyer = work.musteriId
    ? await read.record(customer, `${root}/musteriler/${work.musteriId}`)
    : undefined;
  const entry = {
    isId: work.id,
    tarih: work.tarih,
    teklifId: visit?.teklifId ?? '',
    musteriAd: buyer ? customerDisplayName(buyer) : work.musteriAd,
    ustaAd: visit?.atananAd ?? '',
    ...materialCosts(lines, (cardId, name) => notedCost(known, cardId, name) || costOf(cardId)),
  };
  const same = stored.find(({ id }) => id === work.id);
  if (same && JSON.stringify({ ...same, ...entry }) === JSON.stringify(same)) return writes;
  return [...writes, { path: pathOf(work.id), set: jobCostEntry.whole({ ...entry, guncelleme: now }) }];
}

/** Of what has left the stock, all that the job's lines don't name: one sum was asked for it, or nothing. */
const usedBesides = (used: readonly MaterialLine[], written: readonly LineItem[]): MaterialLine[] =>
  onceEach(used.filter(({ stokId }) => stokId))
    .map((line) => ({
      ...line,
      miktar: quantityOf(line, used) - quantityOf(line, written.map(newMaterialLine)),
    }))
    .filter(({ miktar }) => miktar > leastQuantity);
