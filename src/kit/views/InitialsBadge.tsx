import styles from './InitialsBadge.module.css';

/** One or two letters in a square, at the start of a row. */
export function InitialsBadge({ text, muted = false }: { text: string; muted?: boolean }) {
  return (
    <span className={muted ? styles.muted : styles.badge} aria-hidden>
      {text}
    </span>
  );
}
