import { appointment } from '#/model/appointment';
import { customer, customerDisplayName } from '#/model/customer';
import { type JobRecord, job, jobBalanceDue, jobTotal } from '#/model/job';
import { jobCostEntry } from '#/model/jobCostEntry';
import { goodsAmong, lineItem } from '#/model/lineItem';
import { type Fields, removed, type Write } from '#/model/writes';
import { countedNumber, lostNumber } from '#cloud/functions/numbers/missingNumber';
import type { Reader } from '#cloud/functions/reader';
import { materialCosts, notedCost } from '#cloud/functions/stock/materialCosts';
import { readUnitCosts } from '#cloud/functions/stock/unitCosts';
import { trigger } from '#cloud/functions/trigger';

/** What follows from a saved job: what is still owed, what its material cost, and the number that it keeps. */
export const followJob = trigger({
  name: 'isIzle',
  documents: 'users/{business}/isler/{id}',
  repeats: 'anew',
  async run({ path, business, documentId, before }, read, { now }) {
    const root = `users/${business}`;
    const fields = await read.document(path);
    const one = fields && job.read(documentId, fields, now);
    const isBusiness = (await read.document(root))?.isletme === true;
    const writes = isBusiness ? await jobCosts(documentId, one, root, read, now) : [];
    if (!one) return writes.length > 0 ? { writes } : undefined;

    const update: Fields = isBusiness ? withoutCosts(one, fields) : {};
    // Phones write what they believe is owed and left. Of two payments made at once only the sum is right, and so it is
    // of labour and material.
    const sums = { ucret: jobTotal(one), kalan: jobBalanceDue(one) };
    if (fields.kalan !== sums.kalan) update.kalan = sums.kalan;
    if ('ucret' in fields && fields.ucret !== sums.ucret) update.ucret = sums.ucret;
    const numbers = { now: one.formNo, before: before?.formNo, isSent: one.formGonderildi !== null };
    const form = isBusiness
      ? await lostNumber(documentId, numbers, root, read)
      : await countedNumber('form', documentId, numbers, root, read);
    if (form.number) update.formNo = form.number;
    writes.push(...form.writes);
    if (Object.keys(update).length > 0) writes.push({ path, update });
    return writes.length > 0 ? { writes } : undefined;
  },
});

/** The team reads the job, and not everybody may know what its material cost. */
function withoutCosts({ malzemeler }: JobRecord, stored: Fields): Fields {
  const hasCosts = malzemeler.some((line) => line.birimMaliyet !== 0);
  return {
    ...(hasCosts && { malzemeler: malzemeler.map((line) => lineItem.write({ ...line, birimMaliyet: 0 })) }),
    ...(stored.malzemeMaliyeti ? { malzemeMaliyeti: removed } : {}),
  };
}

async function jobCosts(
  id: string,
  one: JobRecord | undefined,
  root: string,
  read: Reader,
  now: Date,
): Promise<Write[]> {
  const path = `${root}/isMaliyetleri/${id}`;
  const stored = await read.record(jobCostEntry, path);
  const goods = one && !one.iptal ? goodsAmong(one.malzemeler) : [];
  if (!one || goods.length === 0) return stored ? [{ path, delete: true }] : [];

  const costOf = await readUnitCosts(
    goods.map((line) => line.stokId),
    root,
    read,
  );
  // What was used then cost what it cost then. Older jobs say so in their own lines.
  const known = [...(stored?.kalemler ?? []), ...goods];
  const costs = materialCosts(goods, (cardId, name) => notedCost(known, cardId, name) || costOf(cardId));
  const visit = one.randevuId
    ? await read.record(appointment, `${root}/randevular/${one.randevuId}`)
    : undefined;
  const buyer = one.musteriId
    ? await read.record(customer, `${root}/musteriler/${one.musteriId}`)
    : undefined;
  const entry = {
    isId: id,
    tarih: one.tarih,
    teklifId: visit?.teklifId ?? '',
    musteriAd: buyer ? customerDisplayName(buyer) : one.musteriAd,
    ustaAd: visit?.atananAd ?? '',
    ...costs,
  };
  const isSame = stored && JSON.stringify({ ...stored, ...entry }) === JSON.stringify(stored);
  return isSame ? [] : [{ path, set: jobCostEntry.whole({ ...entry, guncelleme: now }) }];
}
