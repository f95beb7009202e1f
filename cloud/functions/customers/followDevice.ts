import { openAppointmentStates } from '#/model/appointmentState';
import { type CustomerDeviceRecord, device, deviceWithPlace } from '#/model/device';
import type { Write } from '#/model/writes';
import { changed, changeOf } from '#cloud/functions/change';
import { putOffByVisits } from '#cloud/functions/jobs/rememberVisit';
import type { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

/**
 * What is still to be done at a device names it as it stands on its card: technicians don't read devices. One that is
 * entered while a visit to it is planned reminds nobody before that.
 */
export const followDevice = trigger({
  name: 'cihazIzle',
  documents: 'users/{business}/cihazlar/{id}',
  async run(event, read, { now }) {
    const { before, after } = changeOf(device, event, now) ?? {};
    if (!after) return undefined;
    const isRenamed = before && deviceWithPlace(before) !== deviceWithPlace(after);
    const beginsToRemind = after.bakimAy > 0 && !before?.bakimAy;
    const one = isRenamed || beginsToRemind ? await read.record(device, event.path) : undefined;
    if (!one) return undefined;
    const root = `users/${event.business}`;
    const writes = isRenamed ? await namedAnew(one, root, read) : [];
    const update = beginsToRemind && (await putOffByVisits(one, root, read));
    if (update) writes.push({ path: event.path, update });
    return writes.length > 0 ? { writes } : undefined;
  },
});

async function namedAnew(one: CustomerDeviceRecord, root: string, read: Reader): Promise<Write[]> {
  const visits = await read.list(`${root}/randevular`, (all) =>
    all.where('cihazId', '==', one.id).where('durum', 'in', openAppointmentStates),
  );
  const named = { cihazBaslik: deviceWithPlace(one) };
  return visits.flatMap(({ path, fields }) => changed(path, fields, named));
}
