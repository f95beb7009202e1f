import { openAppointmentStates } from '#/model/appointmentState';
import { device, deviceWithPlace } from '#/model/device';
import { changed, changeOf } from '#cloud/functions/change';
import { trigger } from '#cloud/functions/trigger';

/** What is still to be done at a device names it as it stands on its card: technicians don't read devices. */
export const followDevice = trigger({
  name: 'cihazIzle',
  documents: 'users/{business}/cihazlar/{id}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const { before, after } = changeOf(device, event, now) ?? {};
    if (!before || !after || deviceWithPlace(before) === deviceWithPlace(after)) return undefined;
    const one = await read.record(device, event.path);
    if (!one) return undefined;
    const visits = await read.list(`users/${event.business}/randevular`, (all) =>
      all.where('cihazId', '==', one.id).where('durum', 'in', openAppointmentStates),
    );
    const named = { cihazBaslik: deviceWithPlace(one) };
    return { writes: visits.flatMap(({ path, fields }) => changed(path, fields, named)) };
  },
});
