import IconSearch from '~icons/ic/round-search';
import styles from './SurveyNote.module.css';

/** What was written down at the customer's, in view while the quote is made of it. */
export function SurveyNote({ note }: { note: string }) {
  return (
    <section className={styles.card}>
      <IconSearch className={styles.icon} aria-hidden />
      <div>
        <h2 className={styles.title}>Keşif notun</h2>
        <p className={styles.note}>{note}</p>
      </div>
    </section>
  );
}
