import { addMonths, daysBetween } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import { appointment, appointmentToMap } from '#/model/appointment';
import { compareAppointmentsByTime, openAppointmentStates } from '#/model/appointmentState';
import { appointmentReopenFields, assignmentFields } from '#/model/appointmentSteps';
import { checklist } from '#/model/checklist';
import { type ContractRecord, contract, contractDevicesNote, contractIdFromVisitId } from '#/model/contract';
import { contractVisitTime, followsContractDate, latestContractVisits } from '#/model/contractVisits';
import { customer, customerDisplayName } from '#/model/customer';
import { device, deviceWithPlace } from '#/model/device';
import type { Fields, Write } from '#/model/writes';
import { changeOf } from '#cloud/functions/change';
import { type Daily, forEachBusiness } from '#cloud/functions/daily';
import { inTransaction } from '#cloud/functions/outcome';
import type { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

const daysAhead = 7;

/** A visit that has been opened, while somebody chooses another date in its contract. */
interface OpenVisit {
  zaman: Date;
  /** Whoever has planned it further has settled its day: it stays. */
  follows: boolean;
}

interface Plan {
  /** To be opened. */
  visit?: Date;
  /** The new time of the visit that is open. */
  moved?: Date;
  /** How the contract itself moves on. */
  changes: Fields;
}

/** What a contract asks for today. */
export function planContract(
  { durum, bitis, yenileme, sonrakiZiyaret, periyotAy }: ContractRecord,
  now: Date,
  open?: OpenVisit,
): Plan {
  if (durum !== 'aktif') return { changes: {} };
  const changes: Fields = {};
  let end = bitis;
  if (end && daysBetween(now, end) > 0) {
    if (yenileme === 'elle') return { changes: { durum: 'bitti' } };
    while (daysBetween(now, end) > 0) end = addMonths(end, 12);
    changes.bitis = end;
  }
  if (!sonrakiZiyaret) return { changes };

  const movingOnFrom = (visit: Date, day = visit): Fields => {
    // However many were missed, one visit makes up for them, and for one that would follow within days.
    let next = addMonths(visit, periyotAy);
    while (daysBetween(next, now) <= 0 || daysBetween(next, day) <= daysAhead)
      next = addMonths(next, periyotAy);
    return { ...changes, sonrakiZiyaret: next };
  };
  const isMissed = daysBetween(now, sonrakiZiyaret) > 0;
  const time = contractVisitTime(sonrakiZiyaret, isMissed ? now : sonrakiZiyaret);
  // A date before the next visit is due can only mean the one that is open.
  if (open && daysBetween(addMonths(open.zaman, periyotAy), sonrakiZiyaret) > 0) {
    return open.follows
      ? { moved: time, changes: movingOnFrom(sonrakiZiyaret, time) }
      : { changes: movingOnFrom(open.zaman) };
  }
  if (daysBetween(sonrakiZiyaret, now) > daysAhead) return { changes };
  if (end && yenileme === 'elle' && daysBetween(sonrakiZiyaret, end) > 0) return { changes };
  return { visit: time, changes: movingOnFrom(sonrakiZiyaret, time) };
}

async function openVisitOf({ id, musteriId }: ContractRecord, root: string, read: Reader) {
  const open = await read.records(appointment, `${root}/randevular`, (all) =>
    all.where('musteriId', '==', musteriId).where('durum', 'in', openAppointmentStates),
  );
  return latestContractVisits(open).get(id);
}

/** Somebody decided it for the visit before; on the first one the office still has to. */
async function showsNote({ id, musteriId }: ContractRecord, root: string, read: Reader): Promise<boolean> {
  const visits = await read.records(appointment, `${root}/randevular`, (all) =>
    all.where('musteriId', '==', musteriId),
  );
  const before = visits
    .filter((one) => contractIdFromVisitId(one.id) === id)
    .sort(compareAppointmentsByTime)
    .at(-1);
  return Boolean(before?.musteriNot);
}

/** `before`: the contract as it was until somebody chose another date in it. */
async function followPlan(
  path: string,
  root: string,
  read: Reader,
  now: Date,
  before?: ContractRecord,
): Promise<Write[]> {
  const one = await read.record(contract, path);
  if (!one) return [];
  const open = before && (await openVisitOf(one, root, read));
  const { visit, moved, changes } = planContract(
    one,
    now,
    open && { zaman: open.zaman, follows: followsContractDate(open, before.sonrakiZiyaret) },
  );
  const writes: Write[] = Object.keys(changes).length > 0 ? [{ path, update: changes }] : [];
  if (open && moved) writes.push({ path: `${root}/randevular/${open.id}`, update: { zaman: moved } });
  if (!visit) return writes;

  const visitPath = `${root}/randevular/soz_${one.id}_${formatDate(visit, 'yMMdd')}`;
  const there = await read.record(appointment, visitPath);
  if (there?.durum === 'iptal') {
    // Planned again for the day on which it was cancelled, it comes back as it was opened: nobody goes there yet.
    const nobody = assignmentFields({ uid: null, name: '' });
    return [...writes, { path: visitPath, update: { ...appointmentReopenFields, ...nobody, zaman: visit } }];
  }
  if (there) return writes;
  const buyer = one.musteriId
    ? await read.record(customer, `${root}/musteriler/${one.musteriId}`)
    : undefined;
  const devices = await Promise.all(
    one.cihazIdler.map((id) => read.record(device, `${root}/cihazlar/${id}`)),
  );
  const covered = devices.filter((found) => found !== undefined);
  // The visit names one device or none: with several, the workshop's slip would say that all were taken in.
  const isForOne = one.cihazIdler.length === 1;
  const only = isForOne ? covered[0] : undefined;
  const kesifNotu = isForOne ? '' : contractDevicesNote(covered);
  // The contract's own copy serves once the list is deleted: what is asked since is asked on the next visit too.
  const chosen = one.kontrolListesi;
  const list = chosen?.id && (await read.record(checklist, `${root}/kontrolListeleri/${chosen.id}`));
  const fields = appointmentToMap({
    ...appointment.read('', {}, now),
    musteriId: one.musteriId,
    musteriAd: buyer ? customerDisplayName(buyer) : one.musteriAd,
    musteriTel: buyer?.tel ?? one.musteriTel,
    musteriAdres: buyer?.adres ?? one.adres,
    musteriIsletme: buyer?.isletme ?? false,
    satisciUid: buyer?.satisciUid ?? '',
    cihazId: only?.id ?? null,
    cihazBaslik: only ? deviceWithPlace(only) : '',
    zaman: visit,
    sure: 60,
    aciklama: one.ad,
    kontrolListesi: list || chosen,
    musteriNot: buyer?.not && (await showsNote(one, root, read)) ? buyer.not : '',
  });
  return [...writes, { path: visitPath, set: { ...fields, ...(kesifNotu && { kesifNotu }) } }];
}

/** A contract whose first visit is near has it in the calendar as soon as it is saved. */
export const followContract = trigger({
  name: 'sozlesmeIzle',
  documents: 'users/{business}/sozlesmeler/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const { before, after } = changeOf(contract, event, now) ?? {};
    const isRedated =
      event.by !== '' && before && before.sonrakiZiyaret?.getTime() !== after?.sonrakiZiyaret?.getTime();
    const root = `users/${event.business}`;
    const writes = await followPlan(event.path, root, read, now, isRedated ? before : undefined);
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
          await inTransaction(cloud, async (read) => ({
            writes: await followPlan(ref.path, root, read, cloud.now),
          }));
        } catch (error) {
          // One contract that can't be planned keeps nobody else's customers waiting.
          console.error(`No visit could be planned for ${ref.path}:`, error);
        }
      }
    });
  },
};
