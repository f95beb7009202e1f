import { startOfDay } from '#/kit/text/calendar';
import { compareDates } from '#/kit/text/order';
import type { AppointmentRecord } from '#/model/appointment';
import { isMeetingFor } from '#/model/appointmentMarks';
import { isAppointmentOpen } from '#/model/appointmentState';
import type { CustomerRecord } from '#/model/customer';
import { computeUserRights } from '#/model/rights';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

/** Work stays until it is done or cancelled. Meetings go with their day: one that was held stays open for ever. */
export const isStillToBeMade = (one: AppointmentRecord, business: UserRecord, startOfToday: Date) =>
  isAppointmentOpen(one) && (one.zaman >= startOfToday || !isMeetingFor(one, business));

export function openVisitsOf(
  appointments: readonly AppointmentRecord[],
  { customerId, business, now }: { customerId: string; business: UserRecord; now: Date },
): AppointmentRecord[] {
  const today = startOfDay(now);
  return appointments.filter((one) => one.musteriId === customerId && isStillToBeMade(one, business, today));
}

/** What came of them is worth knowing for as long as he is a customer. Latest first. */
export const earlierMeetings = (meetings: readonly AppointmentRecord[], now: Date): AppointmentRecord[] =>
  meetings
    .filter(({ durum, zaman }) => durum !== 'iptal' && zaman < startOfDay(now))
    .sort((a, b) => compareDates(b.zaman, a.zaman));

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
