import { matchesAnyKeyword } from '#/kit/text/phrases';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { contract, contractIdFromVisitId } from '#/model/contract';
import { customer } from '#/model/customer';
import { type CustomerDeviceRecord, device } from '#/model/device';
import { maintainedAt, remindedAfter } from '#/model/deviceMaintenance';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

/**
 * Nobody is reminded of a device while a visit to it is planned. Once made, the visit is the customer's last job, and
 * may be the device's last maintenance. One by contract is for all devices of the contract.
 */
export const followVisitedCustomer = trigger({
  name: 'ziyaretEdilen',
  documents: 'users/{business}/randevular/{id}',
  async run({ path, business, documentId, before: earlier, after }, read, { now }) {
    const before = earlier && appointment.read(documentId, earlier, now);
    if (planOf(before) === planOf(after && appointment.read(documentId, after, now))) return undefined;

    const root = `users/${business}`;
    const visit = await read.record(appointment, path);
    const contractId = contractIdFromVisitId(documentId);
    const agreed = contractId && (await read.record(contract, `${root}/sozlesmeler/${contractId}`));
    const covered = agreed ? agreed.cihazIdler : [];
    const writes: Write[] = [];
    for (const id of new Set([before?.cihazId, visit?.cihazId, ...covered])) {
      const one = id && (await read.record(device, `${root}/cihazlar/${id}`));
      if (!one) continue;
      const isVisited = id === visit?.cihazId || covered.includes(id);
      const update = reminderFields(one, isVisited ? visit : undefined, before);
      if (update) writes.push({ path: `${root}/cihazlar/${id}`, update });
    }
    if (visit?.durum === 'tamam' && visit.tur === 'is') writes.push(...(await lastJob(visit, root, read)));
    return { writes };
  },
});

/** What of a visit matters here; the same while a technician sets out and begins. */
function planOf(visit: AppointmentRecord | undefined): string {
  if (!visit || visit.durum === 'iptal') return '';
  return isAppointmentOpen(visit) ? `${visit.zaman.getTime()} ${visit.cihazId}` : visit.durum;
}

const dayOf = ({ baslama, zaman }: AppointmentRecord) => baslama ?? zaman;

/** `visit` is missing when it isn't, or no longer, to this device. */
function reminderFields(
  { sonBakim, bekletBitis }: CustomerDeviceRecord,
  visit: AppointmentRecord | undefined,
  before: AppointmentRecord | undefined,
): Fields | null {
  if (visit && isAppointmentOpen(visit)) return { bekletBitis: remindedAfter(visit.zaman) };
  if (visit?.durum === 'tamam') {
    const isNewer = !sonBakim || sonBakim < dayOf(visit);
    return isNewer && isMaintenance(visit) ? maintainedAt(dayOf(visit)) : null;
  }
  // What somebody has put off himself stays so.
  const isByVisit = before && bekletBitis?.getTime() === remindedAfter(before.zaman).getTime();
  return isByVisit ? { bekletBitis: null } : null;
}

/** Where a job was written, that one tells what was done. */
const isMaintenance = ({ id, tur, isId, aciklama }: AppointmentRecord) =>
  contractIdFromVisitId(id) !== null || (tur === 'is' && !isId && matchesAnyKeyword([aciklama], []));

async function lastJob(visit: AppointmentRecord, root: string, read: Reader): Promise<Write[]> {
  const path = `${root}/musteriler/${visit.musteriId}`;
  const card = await read.record(customer, path);
  const isLater = card && (!card.sonIs || card.sonIs < dayOf(visit));
  return isLater ? [{ path, update: { sonIs: dayOf(visit) } }] : [];
}
