import { matchesAnyKeyword } from '#/kit/text/phrases';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import {
  compareAppointmentsByTime,
  isAppointmentOpen,
  openAppointmentStates,
} from '#/model/appointmentState';
import { type ContractRecord, contract, contractIdFromVisitId } from '#/model/contract';
import { customer } from '#/model/customer';
import { type CustomerDeviceRecord, device } from '#/model/device';
import { maintainedAt, remindedAfter } from '#/model/deviceMaintenance';
import { dayOfWork } from '#/model/jobOfVisit';
import { devicesNamedBy, tradeOfDevice } from '#/model/serviceCategories/contractDevices';
import { maintenanceWorkKindsFor } from '#/model/serviceCategories/lookups';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

/**
 * Nobody is reminded of a device while a visit to it is planned. Once made, the visit is the customer's last job, and
 * may be the device's last maintenance. One by contract is for all devices that the contract means.
 */
export const rememberVisit = trigger({
  name: 'ziyaretEdilen',
  documents: 'users/{business}/randevular/{id}',
  async run({ path, business, documentId, before: earlier, after }, read, { now }) {
    const before = earlier && appointment.read(documentId, earlier, now);
    if (planOf(before) === planOf(after && appointment.read(documentId, after, now))) return undefined;

    const root = `users/${business}`;
    const visit = await read.record(appointment, path);
    const visited = visit ? await devicesOf(visit, root, read) : [];
    /** All these devices are the same customer's. */
    let reminders: ReadonlyMap<string, Date> | undefined;
    const writes: Write[] = [];
    for (const id of new Set([...visited, ...(before ? await devicesOf(before, root, read) : [])])) {
      const one = await read.record(device, `${root}/cihazlar/${id}`);
      if (!one) continue;
      let update: Fields | null;
      if (visit?.durum === 'tamam' && visited.includes(id)) update = maintenanceFields(one, visit);
      else {
        reminders ??= await remindersAfterVisits(one.musteriId, root, read);
        update = reminderFields(one, before, reminders.get(id));
      }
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

async function devicesOf(
  { id, cihazId, musteriId }: AppointmentRecord,
  root: string,
  read: Reader,
): Promise<string[]> {
  const contractId = contractIdFromVisitId(id);
  const agreed = contractId && (await read.record(contract, `${root}/sozlesmeler/${contractId}`));
  const named = [...(cihazId ? [cihazId] : []), ...(agreed ? agreed.cihazIdler : [])];
  if (!agreed || named.length > 0) return named;
  const his = await read.records(device, `${root}/cihazlar`, (all) =>
    all.where('musteriId', '==', musteriId),
  );
  return devicesMeant(agreed, his).map((one) => one.id);
}

/**
 * A contract that names no device means those of the trades in its name. "Bakım" is said in all trades: then it is clear
 * only where the customer's devices are of one. Who comes each month to check the extinguishers doesn't refill them: what
 * is due less often than the visits stays due.
 */
function devicesMeant(agreed: ContractRecord, devices: readonly CustomerDeviceRecord[]) {
  const due = devices.filter(({ bakimAy }) => bakimAy > 0 && bakimAy <= agreed.periyotAy);
  return devicesNamedBy(agreed, due) ?? (new Set(due.map(tradeOfDevice)).size === 1 ? due : []);
}

function maintenanceFields(one: CustomerDeviceRecord, visit: AppointmentRecord): Fields | null {
  const isNewer = !one.sonBakim || one.sonBakim < dayOfWork(visit);
  return isNewer && isMaintenanceOf(one, visit) ? maintainedAt(dayOfWork(visit)) : null;
}

/** By device: when somebody is reminded again after the last visit that the customer still expects. */
async function remindersAfterVisits(
  musteriId: string,
  root: string,
  read: Reader,
): Promise<Map<string, Date>> {
  const planned = await read.records(appointment, `${root}/randevular`, (all) =>
    all.where('musteriId', '==', musteriId).where('durum', 'in', openAppointmentStates),
  );
  const reminders = new Map<string, Date>();
  for (const one of planned.sort(compareAppointmentsByTime)) {
    for (const id of await devicesOf(one, root, read)) reminders.set(id, remindedAfter(one.zaman));
  }
  return reminders;
}

/** Put off until the last visit that is planned to it; longer if somebody has put it off himself. */
function reminderFields(
  { bekletBitis }: CustomerDeviceRecord,
  before: AppointmentRecord | undefined,
  afterVisits: Date | undefined,
): Fields | null {
  const isByVisit = before && bekletBitis?.getTime() === remindedAfter(before.zaman).getTime();
  let end = isByVisit ? null : bekletBitis;
  if (afterVisits && (!end || end < afterVisits)) end = afterVisits;
  return end?.getTime() === bekletBitis?.getTime() ? null : { bekletBitis: end };
}

/** For a device that is entered while a visit to it stands in the calendar. */
export const putOffByVisits = async (one: CustomerDeviceRecord, root: string, read: Reader) =>
  reminderFields(one, undefined, (await remindersAfterVisits(one.musteriId, root, read)).get(one.id));

/** Where a job was written, that one tells what was done. */
const isMaintenanceOf = (one: CustomerDeviceRecord, { id, tur, isId, aciklama }: AppointmentRecord) =>
  contractIdFromVisitId(id) !== null ||
  (tur === 'is' && !isId && matchesAnyKeyword([aciklama], maintenanceWorkKindsFor(noTrades, one)));

/** A device names its own. */
const noTrades = { chosen: [], professions: [] };

async function lastJob(visit: AppointmentRecord, root: string, read: Reader): Promise<Write[]> {
  const path = `${root}/musteriler/${visit.musteriId}`;
  const card = await read.record(customer, path);
  const isLater = card && (!card.sonIs || card.sonIs < dayOfWork(visit));
  return isLater ? [{ path, update: { sonIs: dayOfWork(visit) } }] : [];
}
