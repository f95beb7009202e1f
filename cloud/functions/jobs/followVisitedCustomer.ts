import { matchesAnyKeyword } from '#/kit/text/phrases';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { isAppointmentOpen, openAppointmentStates } from '#/model/appointmentState';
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
    const visited = visit ? await devicesOf(visit, root, read) : [];
    const writes: Write[] = [];
    for (const id of new Set([...visited, ...(before ? await devicesOf(before, root, read) : [])])) {
      const one = await read.record(device, `${root}/cihazlar/${id}`);
      if (!one) continue;
      const isDone = visit?.durum === 'tamam' && visited.includes(id);
      const update = isDone ? maintenanceFields(one, visit) : await reminderFields(one, before, root, read);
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

async function devicesOf({ id, cihazId }: AppointmentRecord, root: string, read: Reader): Promise<string[]> {
  const contractId = contractIdFromVisitId(id);
  const agreed = contractId && (await read.record(contract, `${root}/sozlesmeler/${contractId}`));
  return [...(cihazId ? [cihazId] : []), ...(agreed ? agreed.cihazIdler : [])];
}

function maintenanceFields({ sonBakim }: CustomerDeviceRecord, visit: AppointmentRecord): Fields | null {
  const isNewer = !sonBakim || sonBakim < dayOf(visit);
  return isNewer && isMaintenance(visit) ? maintainedAt(dayOf(visit)) : null;
}

/** Put off until the last visit that is planned to it; longer if somebody has put it off himself. */
async function reminderFields(
  { id, musteriId, bekletBitis }: CustomerDeviceRecord,
  before: AppointmentRecord | undefined,
  root: string,
  read: Reader,
): Promise<Fields | null> {
  const isByVisit = before && bekletBitis?.getTime() === remindedAfter(before.zaman).getTime();
  let end = isByVisit ? null : bekletBitis;
  const planned = await read.records(appointment, `${root}/randevular`, (all) =>
    all.where('musteriId', '==', musteriId).where('durum', 'in', openAppointmentStates),
  );
  for (const one of planned) {
    const after = remindedAfter(one.zaman);
    if ((!end || end < after) && (await devicesOf(one, root, read)).includes(id)) end = after;
  }
  return end?.getTime() === bekletBitis?.getTime() ? null : { bekletBitis: end };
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
