import { appointment } from '#/model/appointment';
import { jobCostEntry } from '#/model/jobCostEntry';
import { materialRequest } from '#/model/materialRequest';
import type { Write } from '#/model/writes';
import { holderOfRequest } from '#cloud/functions/material/holderOfRequest';
import { expectedBookings } from '#cloud/functions/material/requestBookings';
import type { Reader } from '#cloud/functions/reader';
import { materialCosts, notedCost } from '#cloud/functions/stock/materialCosts';
import { readUnitCosts } from '#cloud/functions/stock/unitCosts';

/**
 * Work that was sold is paid on its sale and mostly gets no written job. What its finished visits used is kept under
 * the sale's id, worked out anew from their material requests.
 */
export async function soldWorkCosts(
  quoteId: string | null,
  root: string,
  read: Reader,
  now: Date,
): Promise<Write[]> {
  if (!quoteId || (await read.document(root))?.isletme !== true) return [];
  const path = `${root}/isMaliyetleri/${quoteId}`;
  const stored = await read.record(jobCostEntry, path);
  const visits = await read.records(appointment, `${root}/randevular`, (all) =>
    all.where('teklifId', '==', quoteId),
  );
  const done = visits
    .filter((one) => one.tur === 'is' && one.durum === 'tamam')
    .sort((a, b) => a.zaman.getTime() - b.zaman.getTime());
  const last = done.at(-1);
  if (!last) return stored ? [{ path, delete: true }] : [];

  const used = [];
  for (const { id } of done) {
    const requests = await read.records(materialRequest, `${root}/malzemeTalepleri`, (all) =>
      all.where('randevuId', '==', id),
    );
    for (const request of requests.sort((a, b) => a.tarih.getTime() - b.tarih.getTime())) {
      const booked = expectedBookings(request, await holderOfRequest(request, root, read), true);
      used.push(
        ...booked.filter(({ tur }) => tur === 'sarf').map((one) => ({ ...one, miktar: -one.miktar })),
      );
    }
  }
  const costOf = await readUnitCosts(
    used.map((one) => one.stokId),
    root,
    read,
  );
  // What was used then cost what it cost then.
  const known = stored?.kalemler ?? [];
  const entry = {
    isId: '',
    tarih: last.zaman,
    teklifId: quoteId,
    musteriAd: last.musteriAd,
    ustaAd: last.atananAd,
    ...materialCosts(used, (cardId, name) => notedCost(known, cardId, name) || costOf(cardId)),
  };
  const isSame = stored && JSON.stringify({ ...stored, ...entry }) === JSON.stringify(stored);
  return isSame ? [] : [{ path, set: jobCostEntry.whole({ ...entry, guncelleme: now }) }];
}
