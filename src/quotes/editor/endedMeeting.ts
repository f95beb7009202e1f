import type { AppointmentRecord } from '#/model/appointment';
import { isMeetingToFinish } from '#/model/appointmentMarks';
import { compareAppointmentsByTime } from '#/model/appointmentState';
import type { Actor } from '#/model/user';
import type { QuoteEditorProps } from '#/quotes/pages';

/**
 * Wherever the editor was opened, a new quote ends the meeting that it comes from. A new version only ends one that was
 * held: many are written on the phone, or in the car before he goes in.
 */
export function endedMeeting(
  { customer, quote, isRevision, meeting }: QuoteEditorProps,
  appointments: readonly AppointmentRecord[],
  viewer: Actor,
  now: Date,
): AppointmentRecord | undefined {
  if (meeting || (quote && !isRevision)) return meeting;
  return appointments
    .filter((one) => one.musteriId === customer.id && isMeetingToFinish(one, viewer, now))
    .filter(({ durum }) => !quote || durum === 'basladi')
    .sort(compareAppointmentsByTime)
    .at(-1);
}
