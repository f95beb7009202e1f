import { startOfDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import type { CustomerRecord } from '#/model/customer';
import { computeUserRights } from '#/model/rights';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

/** What is still to come, today's included. */
export const openVisitsOf = (
  appointments: readonly AppointmentRecord[],
  customerId: string,
  now: Date,
): AppointmentRecord[] => {
  const today = startOfDay(now);
  return appointments.filter(
    (one) => one.musteriId === customerId && isAppointmentOpen(one) && one.zaman >= today,
  );
};

/** Sales staff meet their own customers; the office sends somebody to work. Null for who does neither. */
export function visitKindFor(
  { satisciUid }: Pick<CustomerRecord, 'satisciUid'>,
  person: UserRecord,
  business: UserRecord,
): 'gorusme' | 'randevu' | null {
  const { isOffice } = computeUserRights(person, business);
  if (isSalesRepresentative(person)) return 'gorusme';
  if (isOffice) return 'randevu';
  const isOwn = satisciUid === person.id && person.departmanlar.includes('satis');
  return business.isletme && isOwn ? 'gorusme' : null;
}
