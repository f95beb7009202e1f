import styles from './SkeletonBar.module.css';

/** A grey bar where a value will stand. */
export function SkeletonBar({ width, height }: { width?: number; height: number }) {
  return <span className={styles.bar} style={{ width, height }} role="img" aria-label="Yükleniyor" />;
}

/** Stands for a title and the smaller lines below it. */
export function SkeletonLines({ count }: { count: number }) {
  if (count < 1) return null;
  return (
    <span className={styles.lines} role="img" aria-label="Yükleniyor">
      <span className={styles.title} />
      {Array.from({ length: count - 1 }, (_, line) => (
        <span key={line} className={styles.detail} />
      ))}
    </span>
  );
}
