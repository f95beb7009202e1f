import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { SurveyNote } from '#/quotes/editor/SurveyNote';

/** The survey's words, in view while the work is planned. */
export function VisitNote({ editor: { opened, surveyNote } }: { editor: AppointmentEditor }) {
  const note = opened.sourceVisit ? opened.sourceVisit.kesifNotu : surveyNote;
  const title = opened.sourceVisit ? 'Keşif notu' : 'Satışçının keşif notu';
  return note && <SurveyNote title={title} note={note} />;
}
