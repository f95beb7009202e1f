import { addMonths, atTime, clockOf, daysBetween } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import { appointment, appointmentToMap } from '#/model/appointment';
import { type ContractRecord, contract } from '#/model/contract';
import { customer, customerDisplayName } from '#/model/customer';
import { device, deviceLine } from '#/model/device';
import type { Fields, Write } from '#/model/writes';
import { type Daily, forEachBusiness } from '#cloud/functions/daily';
import { commitOutcome } from '#cloud/functions/outcome';
import { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

const daysAhead = 7;

/** What a contract asks for today: a visit to open, and how the contract itself moves on. */
export function planContract(
  { durum, bitis, yenileme, sonrakiZiyaret, periyotAy }: ContractRecord,
  now: Date,
): { visit?: Date; changes: Fields } {
  if (durum !== 'aktif') return { changes: {} };
  const changes: Fields = {};
  let end = bitis;
  if (end && daysBetween(now, end) > 0) {
    if (yenileme === 'elle') return { changes: { durum: 'bitti' } };
    while (daysBetween(now, end) > 0) end = addMonths(end, 12);
    changes.bitis = end;
  }
  if (!sonrakiZiyaret || daysBetween(sonrakiZiyaret, now) > daysAhead) return { changes };
  if (end && yenileme === 'elle' && daysBetween(sonrakiZiyaret, end) > 0) return { changes };

  const { hour, minute } = clockOf(sonrakiZiyaret);
  const isMissed = daysBetween(now, sonrakiZiyaret) > 0;
  const day = isMissed ? now : sonrakiZiyaret;
  const visit = hour + minute > 0 ? atTime(day, hour, minute) : atTime(day, 9);
  // However many were missed, one visit makes up for them.
  let next = addMonths(sonrakiZiyaret, periyotAy);
  while (daysBetween(next, now) <= 0) next = addMonths(next, periyotAy);
  return { visit, changes: { ...changes, sonrakiZiyaret: next } };
}

async function followPlan(path: string, root: string, read: Reader, now: Date): Promise<Write[]> {
  const one = await read.record(contract, path);
  if (!one) return [];
  const { visit, changes } = planContract(one, now);
  const writes: Write[] = Object.keys(changes).length > 0 ? [{ path, update: changes }] : [];
  if (!visit) return writes;

  const visitPath = `${root}/randevular/soz_${one.id}_${formatDate(visit, 'yMMdd')}`;
  if (await read.document(visitPath)) return writes;
  const buyer = one.musteriId
    ? await read.record(customer, `${root}/musteriler/${one.musteriId}`)
    : undefined;
  const [deviceId, ...others] = one.cihazIdler;
  const only =
    others.length === 0 && deviceId ? await read.record(device, `${root}/cihazlar/${deviceId}`) : undefined;
  const fields = appointmentToMap({
    ...appointment.read('', {}, now),
    musteriId: one.musteriId,
    musteriAd: buyer ? customerDisplayName(buyer) : one.musteriAd,
    musteriTel: buyer?.tel ?? one.musteriTel,
    musteriAdres: buyer?.adres ?? one.adres,
    musteriIsletme: buyer?.isletme ?? false,
    satisciUid: buyer?.satisciUid ?? '',
    cihazId: only?.id ?? null,
    cihazBaslik: only ? deviceLine(only) : '',
    zaman: visit,
    sure: 60,
    aciklama: one.ad,
    kontrolListesi: one.kontrolListesi,
  });
  return [...writes, { path: visitPath, set: fields }];
}

/** A contract whose first visit is near has it in the calendar as soon as it is saved. */
export const followContract = trigger({
  name: 'sozlesmeIzle',
  documents: 'users/{business}/sozlesmeler/{id}',
  repeats: 'anew',
  async run({ path, business }, read, { now }) {
    const writes = await followPlan(path, `users/${business}`, read, now);
    return writes.length > 0 ? { writes } : undefined;
  },
});

export const contractVisits: Daily = {
  name: 'sozlesmeZiyaretleri',
  at: '04:00',
  async run(cloud) {
    await forEachBusiness(cloud, async (root) => {
      const active = await cloud.database
        .collection(`${root}/sozlesmeler`)
        .where('durum', '==', 'aktif')
        .get();
      for (const { ref } of active.docs) {
        try {
          await cloud.database.runTransaction(async (transaction) => {
            const writes = await followPlan(ref.path, root, new Reader(cloud, transaction), cloud.now);
            commitOutcome({ writes }, `sozlesme_${ref.id}`, transaction, cloud);
          });
        } catch (error) {
          // One contract that can't be planned keeps nobody else's customers waiting.
          console.error(`No visit could be planned for ${ref.path}:`, error);
        }
      }
    });
  },
};
