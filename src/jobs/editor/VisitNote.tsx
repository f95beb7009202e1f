import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import IconSearch from '~icons/ic/round-search';
import styles from './VisitNote.module.css';

/** What was written down at the customer's, in view while the work is planned. */
export function VisitNote({ editor: { opened, surveyNote } }: { editor: AppointmentEditor }) {
  const note = opened.sourceVisit ? opened.sourceVisit.kesifNotu : surveyNote;
  if (!note) return null;
  return (
    <section className={styles.card}>
      <IconSearch className={styles.icon} aria-hidden />
      <div>
        <h3 className={styles.title}>{opened.sourceVisit ? 'Keşif notu' : 'Satışçının keşif notu'}</h3>
        <p className={styles.note}>{note}</p>
      </div>
    </section>
  );
}
