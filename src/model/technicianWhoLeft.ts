import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { holdsMeetings, worksAsTechnician, worksHere } from '#/model/rights';
import type { Actor, UserRecord } from '#/model/user';

export const canTakeWork = (business: UserRecord, uid: string) =>
  business.isletme ? worksAsTechnician(business, uid) : worksHere(business, uid);

/** The name of whom the visit has to be taken from, since he has left or no longer does such work. */
export function technicianWhoLeft(
  appointment: AppointmentRecord | undefined,
  { business }: Pick<Actor, 'business'>,
): string | null {
  if (!appointment?.atananUid || appointment.tur === 'gorusme' || !isAppointmentOpen(appointment))
    return null;
  if (canTakeWork(business, appointment.atananUid)) return null;
  return appointment.atananAd || 'Önceki usta';
}

/** Where work is only listed, what lies with him reads as anybody's. */
export const asAssignedNow = (appointments: readonly AppointmentRecord[], business: UserRecord) =>
  appointments.map((one) =>
    technicianWhoLeft(one, { business }) ? { ...one, atananUid: null, atananAd: '' } : one,
  );

/** The name to give whoever asks who comes, or came; "" for what is still to be done and lies with nobody now. */
export function whoGoes(one: AppointmentRecord, business: UserRecord): string {
  const hasNoSeller =
    one.tur === 'gorusme' &&
    one.durum === 'bekliyor' &&
    business.isletme &&
    !holdsMeetings(business, one.atananUid ?? '');
  return hasNoSeller || technicianWhoLeft(one, { business }) ? '' : one.atananAd.trim();
}
