import { atTime, clockOf } from '#/kit/text/calendar';
import { formatTimeHm } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, isAppointmentOpen } from '#/model/appointmentState';
import { contractIdFromVisitId } from '#/model/contract';

/** By contract, the first visit that somebody still has to go to, also when it was forgotten. */
export const openContractVisits = (appointments: readonly AppointmentRecord[]) =>
  new Map(visitsInOrder(appointments).reverse());

/** By contract, the one that its date is about: a visit that was forgotten doesn't hide the next. */
export const latestContractVisits = (appointments: readonly AppointmentRecord[]) =>
  new Map(visitsInOrder(appointments));

const visitsInOrder = (appointments: readonly AppointmentRecord[]) =>
  appointments
    .filter(isAppointmentOpen)
    .sort(compareAppointmentsByTime)
    .map((one) => [contractIdFromVisitId(one.id), one] as const)
    .filter((entry): entry is [string, AppointmentRecord] => entry[0] !== null);

/** A visit whose contract names no hour is planned for the morning. */
export function contractVisitTime(chosen: Date, day = chosen): Date {
  const { hour, minute } = clockOf(chosen);
  return hour + minute > 0 ? atTime(day, hour, minute) : atTime(day, 9);
}

/** Nobody has planned the visit any further than the server did: another date in the contract moves it. */
export const followsContractDate = (
  { durum, atananUid, zaman }: Pick<AppointmentRecord, 'durum' | 'atananUid' | 'zaman'>,
  contractDate: Date | null,
): boolean =>
  durum === 'bekliyor' &&
  !atananUid &&
  (!contractDate || formatTimeHm(zaman) === formatTimeHm(contractVisitTime(contractDate)));
