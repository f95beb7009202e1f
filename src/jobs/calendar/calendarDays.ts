import { addDays, daysBetween, isSameDay, startOfDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { compareAppointmentsByTime, isAppointmentOpen } from '#/model/appointmentState';

/** A meeting that led to a quote lives on in it. */
const isQuotedMeeting = ({ tur, durum, verilenTeklifId }: AppointmentRecord) =>
  tur === 'gorusme' && durum === 'tamam' && Boolean(verilenTeklifId);

/** Earliest first. Cancelled ones stay, so that they can be opened again. */
export const appointmentsOfDay = (appointments: readonly AppointmentRecord[], day: Date) =>
  appointments
    .filter((one) => isSameDay(one.zaman, day) && !isQuotedMeeting(one))
    .sort(compareAppointmentsByTime);

/** For the marks of a week or a month. */
export const daysWithAppointments = (appointments: readonly AppointmentRecord[]): Date[] =>
  appointments.flatMap((one) => (one.durum === 'iptal' || isQuotedMeeting(one) ? [] : [one.zaman]));

export function openAppointmentsNext7DaysText(
  appointments: readonly AppointmentRecord[],
  today: Date,
): string {
  const [start, end] = [startOfDay(today), addDays(today, 7)];
  const open = appointments.filter(
    (one) => isAppointmentOpen(one) && one.zaman >= start && one.zaman < end,
  ).length;
  return open ? `Önümüzdeki 7 günde ${open} açık randevu` : 'Önümüzdeki 7 günde açık randevu yok';
}

export function noAppointmentsText(day: Date, today: Date): string {
  const days = daysBetween(day, today);
  if (days === 0) return 'Bugün randevu yok.';
  if (days === 1) return 'Yarın randevu yok.';
  if (days === -1) return 'Dün randevu yoktu.';
  return days < 0 ? 'Bu gün randevu yoktu.' : 'Bu gün için randevu yok.';
}
