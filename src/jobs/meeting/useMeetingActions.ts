import { useAppState } from '#/account/appState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { cancelAppointment, closeMeeting, markMeetingHeld, saveMeetingNote } from '#/data/appointmentWrites';
import { asItStands } from '#/data/asItStands';
import { askCancelReason } from '#/jobs/AppointmentCancelDialog';
import { askMeetingNote } from '#/jobs/meeting/askMeetingNote';
import { keepBothNotes } from '#/jobs/meeting/keepBothNotes';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { usePage } from '#/kit/pages/usePage';
import type { AppointmentRecord } from '#/model/appointment';
import { visitIsOver } from '#/model/appointmentState';

export function useMeetingActions(meeting: AppointmentRecord) {
  const { repository } = useAppState();
  const page = usePage();
  const { id, kesifNotu } = meeting;
  const latestMeeting = (objection = visitIsOver) =>
    asItStands(appointmentAsOfNow(repository, id), objection);

  return {
    async recordMeetingHeld() {
      const typed = await askMeetingNote(kesifNotu, 'Gittim, görüştüm');
      if (typed === undefined || !page.isOpen()) return;
      const latest = await latestMeeting();
      if (latest) markMeetingHeld(repository, id, keepBothNotes(kesifNotu, typed, latest.kesifNotu));
    },
    async editMeetingNote() {
      const typed = await askMeetingNote(kesifNotu, 'Kaydet');
      if (typed === undefined || !page.isOpen()) return;
      // With the quote, which somebody may write meanwhile, the meeting is done; the note still counts.
      const latest = await latestMeeting((one) => (one.durum === 'iptal' ? visitIsOver(one) : null));
      if (latest) saveMeetingNote(repository, id, keepBothNotes(kesifNotu, typed, latest.kesifNotu));
    },
    async closeMeetingWithoutQuote() {
      const closes = await confirmAction({
        title: 'Teklif vermeden kapatılsın mı?',
        text: 'Görüşme yapıldı ama teklif verilmedi olarak kapanır.',
        yes: 'Kapat',
        destructive: false,
      });
      if (closes && page.isOpen() && (await latestMeeting())) closeMeeting(repository, id);
    },
    async cancelMeetingWithReason() {
      const reason = await askCancelReason(meeting);
      if (!reason || !page.isOpen()) return;
      if (await cancelAppointment(repository, meeting, reason)) showSnackMessage('Görüşme iptal edildi.');
    },
  };
}
