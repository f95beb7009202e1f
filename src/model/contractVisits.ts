import { atTime, clockOf } from '#/kit/text/calendar';
import { formatTimeHm } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, isAppointmentOpen } from '#/model/appointmentState';
import { contractIdFromVisitId } from '#/model/contract';

/** By contract, the earliest visit that stands in the calendar already. */
export function openContractVisits(
  appointments: readonly AppointmentRecord[],
): Map<string, AppointmentRecord> {
  const visits = new Map<string, AppointmentRecord>();
  for (const one of appointments.filter(isAppointmentOpen).sort(compareAppointmentsByTime)) {
    const contractId = contractIdFromVisitId(one.id);
    if (contractId && !visits.has(contractId)) visits.set(contractId, one);
  }
  return visits;
}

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
