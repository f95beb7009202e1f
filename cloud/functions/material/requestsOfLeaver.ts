import { appointment } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { type MaterialRequestRecord, materialRequest } from '#/model/materialRequest';
import { isVehicleRestockList } from '#/model/materialRequestState';
import { deliveryConfirmedFields } from '#/model/materialRequestSteps';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';

/**
 * Settles what is between the depot and somebody who can't answer any more, since he has left or is no technician.
 * What he was given counts as his, so that the depot can take it back; what he still waited for is no longer asked
 * for, unless an open job needs it.
 */
export async function requestsOfLeaver(uid: string, root: string, read: Reader, now: Date): Promise<Write[]> {
  const requests = `${root}/malzemeTalepleri`;
  const update = ({ id }: MaterialRequestRecord, fields: Fields) => ({
    path: `${requests}/${id}`,
    update: fields,
  });
  const given = await read.records(materialRequest, requests, (all) =>
    all.where('ustaUid', '==', uid).where('durum', '==', 'teslim').where('ustaOnay', '==', 'bekliyor'),
  );
  const writes = given.map((one) => update(one, deliveryConfirmedFields(now)));

  const open = await read.records(materialRequest, requests, (all) =>
    all.where('ustaUid', '==', uid).where('durum', 'in', ['bekliyor', 'hazir']),
  );
  for (const one of open) {
    if (isVehicleRestockList(one)) writes.push(update(one, { randevuIptal: true }));
    if (one.tur !== 'ek') continue;
    const job = one.randevuId && (await read.record(appointment, `${root}/randevular/${one.randevuId}`));
    if (!job || !isAppointmentOpen(job)) writes.push(update(one, { durum: 'iptal' }));
  }
  return writes;
}
