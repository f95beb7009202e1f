import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { AppointmentRecord } from '#/model/appointment';
import {
  appointmentCancelFields,
  appointmentReopenFields,
  appointmentStateFields,
  meetingHeldFields,
} from '#/model/appointmentSteps';
import { computeUserRights } from '#/model/rights';
import type { UserRecord } from '#/model/user';
import { type Fields, removed } from '#/model/writes';

/** Small steps of one visit. Nobody waits for them: what is refused is told by itself. */
const change = (repository: DataRepository, id: string, fields: Fields, label: string, refusal?: string) =>
  trackPendingWrite([{ path: repository.path('randevular', id), update: fields }], label, refusal);

/** Why a technician's change was refused: in a cellar he hears late of what the office has decided. */
export const visitWasTaken = 'iş iptal edildi ya da artık sende değil';

export const setAppointmentState = (
  repository: DataRepository,
  id: string,
  state: AppointmentRecord['durum'],
) => change(repository, id, appointmentStateFields(state, new Date()), 'İşin durumu', visitWasTaken);

export const cancelAppointment = (repository: DataRepository, id: string, reason: string) =>
  change(repository, id, appointmentCancelFields(reason, repository.actorName), 'Randevu iptali');

const reopenCancelledAppointment = (repository: DataRepository, id: string) =>
  change(repository, id, appointmentReopenFields, 'İptalin geri alınması');

/** "Geri al" on a cancelled visit. */
export function undoAppointmentCancel(repository: DataRepository, { id }: AppointmentRecord): void {
  reopenCancelledAppointment(repository, id);
  showSnackMessage('İptal geri alındı; randevu yeniden açık.');
}

/** An empty note takes the old one away. */
export const saveMeetingNote = (repository: DataRepository, id: string, note: string) =>
  change(repository, id, { kesifNotu: note.trim() }, 'Keşif notu');

export const markMeetingHeld = (repository: DataRepository, id: string, note: string) =>
  change(repository, id, meetingHeldFields(note, new Date()), 'Görüşme');

/** Closed, the job leaves all lists of open work; "Yeniden aç" brings it back. */
export const setJobClosed = (repository: DataRepository, id: string, closed: boolean) =>
  change(repository, id, { kapanis: closed ? new Date() : removed }, 'Kapanış');

export function mayReopenCancelledAppointment(
  person: UserRecord,
  business: UserRecord,
  { durum, tur, atananUid }: Pick<AppointmentRecord, 'durum' | 'tur' | 'atananUid'>,
): boolean {
  if (durum !== 'iptal') return false;
  if (!business.isletme || computeUserRights(person, business).isOffice) return true;
  return tur === 'gorusme' && atananUid === person.id;
}
