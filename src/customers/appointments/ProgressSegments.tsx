import styles from './ProgressSegments.module.css';

/** One bar for each step of the way; words beside it say the same. */
export function ProgressSegments({ filled, count }: { filled: number; count: number }) {
  return (
    <span className={styles.bars} aria-hidden>
      {Array.from({ length: count }, (_, step) => (
        <span key={step} className={step < filled ? styles.filled : styles.open} />
      ))}
    </span>
  );
}
