import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentClosed } from '#/model/appointmentState';

/** How many steps of the way are done, of how many. */
export function appointmentProgress(one: AppointmentRecord, isMeeting: boolean) {
  const { durum } = one;
  if (isMeeting) return { filled: durum === 'tamam' ? 3 : durum === 'basladi' ? 2 : 1, count: 3 };
  const steps = { bekliyor: 1, yolda: 2, basladi: 3, tamam: isAppointmentClosed(one) ? 5 : 4, iptal: 1 };
  return { filled: steps[durum], count: 5 };
}
