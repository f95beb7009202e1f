import { useAppState } from '#/account/appState';
import {
  cancelAppointment,
  markMeetingHeld,
  saveMeetingNote,
  setAppointmentState,
} from '#/data/appointmentWrites';
import { askCancelReason } from '#/jobs/AppointmentCancelDialog';
import { askMeetingNote } from '#/jobs/meeting/askMeetingNote';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { usePage } from '#/kit/pages/usePage';
import type { AppointmentRecord } from '#/model/appointment';

export function useMeetingActions(meeting: AppointmentRecord) {
  const { repository } = useAppState();
  const page = usePage();
  const { id, kesifNotu } = meeting;

  return {
    async recordMeetingHeld() {
      const note = await askMeetingNote(kesifNotu, 'Gittim, görüştüm');
      if (note !== undefined && page.isOpen()) markMeetingHeld(repository, id, note);
    },
    async editMeetingNote() {
      const note = await askMeetingNote(kesifNotu, 'Kaydet');
      if (note !== undefined && page.isOpen()) saveMeetingNote(repository, id, note);
    },
    async closeMeetingWithoutQuote() {
      const closes = await confirmAction({
        title: 'Teklif vermeden kapatılsın mı?',
        text: 'Görüşme yapıldı ama teklif verilmedi olarak kapanır.',
        yes: 'Kapat',
        destructive: false,
      });
      if (closes && page.isOpen()) setAppointmentState(repository, id, 'tamam');
    },
    async cancelMeetingWithReason() {
      const reason = await askCancelReason(meeting);
      if (!reason || !page.isOpen()) return;
      cancelAppointment(repository, id, reason);
      showSnackMessage('Görüşme iptal edildi.');
    },
  };
}
