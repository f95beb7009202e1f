import IconSearch from '~icons/ic/round-search';
import styles from './SurveyNote.module.css';

interface SurveyNoteProps {
  title: string;
  note: string;
}

/** What was written down at the customer's, in view while something is made of it. */
export function SurveyNote({ title, note }: SurveyNoteProps) {
  return (
    <section className={styles.card}>
      <IconSearch className={styles.icon} aria-hidden />
      <div>
        <h2 className={styles.title}>{title}</h2>
        <p className={styles.note}>{note}</p>
      </div>
    </section>
  );
}
