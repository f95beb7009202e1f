import { dayWord, shortClashText } from '#/jobs/editor/appointmentTimes';
import { salespersonName } from '#/jobs/editor/editorRights';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { formatTimeHm } from '#/kit/text/dates';
import { formatDurationMinutes } from '#/kit/text/durations';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { visitIsOver } from '#/model/appointmentState';

/** Read aloud to the customer before the button is pressed: when, how long, who. */
export function bottomStatus(editor: AppointmentEditor): { warningText?: string; statusText: string } {
  const { form, slot, clash, isChosenTimePast, start, now } = editor;
  const isMeeting = form.tur === 'gorusme';
  const isOver = editor.opened.appointment && visitIsOver(editor.opened.appointment);
  if (isOver) return { warningText: 'Kaydedilmez', statusText: isOver };
  if (isMeeting && !slot.assigneeUid) {
    return { warningText: '1 eksik', statusText: 'Görüşmeye gidecek satışçıyı seç.' };
  }
  if (clash) return { warningText: 'Çakışma', statusText: shortClashText(clash) };
  if (isChosenTimePast) return { warningText: 'Geçmiş saat', statusText: 'Seçtiğin gün ya da saat geçti.' };
  return {
    statusText: joinNonBlankWithDot([
      `${dayWord(start, now)} ${formatTimeHm(start)}`,
      isMeeting ? '' : formatDurationMinutes(form.sure),
      assigneeText(editor),
    ]),
  };
}

function assigneeText({ form, rights, business, slot }: AppointmentEditor): string {
  if (form.tur === 'gorusme') {
    return rights.choosesSalesperson ? salespersonName(business, slot.assigneeUid) : '';
  }
  if (!rights.choosesTechnician) return '';
  const { uid, name } = form.assignee;
  if (!uid) return rights.isTeam ? 'Usta sonra atanacak' : 'Ekip (herkes görür)';
  return uid === business.id ? 'Sen gidiyorsun' : name;
}
