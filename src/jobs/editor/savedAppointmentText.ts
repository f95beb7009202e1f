/*
 * Words the message that follows a save. savedAppointmentText works from the visit and its earlier
 * state alone, while salesAppointmentConfirmation prefers what the server answered. Both join
 * customer, time and person with the same helper.
 */
import { technicianLearns } from '#/jobs/technicianLearns';
import { formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { type Actor, isSalesRepresentative } from '#/model/user';

const when = ({ zaman }: AppointmentRecord) => formatDayMonthTime(zaman);

/** "Randevu kaydedildi: Ayşe Demir · 5 Mart 09:00 · Hasan Çelik. Usta uygulamayı açınca görür." */
export function savedAppointmentText(
  visit: AppointmentRecord,
  before: AppointmentRecord | undefined,
  { person, business }: Actor,
): string {
  const isMeeting = visit.tur === 'gorusme' || isSalesRepresentative(business);
  const kind = isMeeting ? 'Görüşme' : visit.tur === 'kesif' ? 'Keşif' : 'Randevu';
  const about = joinNonBlankWithDot([visit.musteriAd, when(visit), visit.atananAd]);
  // Only somebody other than the business account and the person saving is worth mentioning, and
  // only if the assignee or the time is new. Without an earlier visit the first comparison already
  // holds, so before.zaman isn't reached.
  const tells =
    visit.tur !== 'gorusme' &&
    visit.atananUid !== null &&
    ![business.id, person.id].includes(visit.atananUid) &&
    (visit.atananUid !== before?.atananUid || visit.zaman.getTime() !== before.zaman.getTime());
  const told = tells ? `. ${technicianLearns().afterSaving}` : '';
  return `${kind} ${before ? 'güncellendi' : 'kaydedildi'}: ${about}${told}`;
}

/** The server says who got the job and how much went to the depot. */
export function salesAppointmentConfirmation(
  visit: AppointmentRecord,
  { atananAd, kalem }: { atananAd?: unknown; kalem?: unknown },
): string {
  // An empty name from the server counts as an answer: the text then says that a technician
  // follows later, and the visit's own name isn't used.
  const technician = typeof atananAd === 'string' ? atananAd : visit.atananAd;
  const about = joinNonBlankWithDot([
    visit.musteriAd,
    when(visit),
    technician || 'teknik servis sonra atanacak',
  ]);
  // A kalem of 3 adds "; 3 kalem depoya gitti"; 0 or no number adds nothing.
  const depot = typeof kalem === 'number' && kalem >= 1 ? `; ${kalem} kalem depoya gitti` : '';
  return `Randevu verildi: ${about}. Planlamaya ve patrona haber gitti${depot}.`;
}
