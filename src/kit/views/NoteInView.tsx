import type { Icon } from '#/kit/views/icon';
import IconSearch from '~icons/ic/round-search';
import styles from './NoteInView.module.css';

interface NoteInViewProps {
  title: string;
  note: string;
  icon?: Icon;
}

/** What was written down at the customer's or about him, in view while something is made of it. */
export function NoteInView({ title, note, icon: Picture = IconSearch }: NoteInViewProps) {
  return (
    <section className={styles.card}>
      <Picture className={styles.icon} aria-hidden />
      <div>
        <h2 className={styles.title}>{title}</h2>
        <p className={styles.note}>{note}</p>
      </div>
    </section>
  );
}
