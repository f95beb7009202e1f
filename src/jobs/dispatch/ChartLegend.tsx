import styles from './ChartLegend.module.css';

const colors = [
  ['Bitti', 'var(--done)'],
  ['İşte', 'var(--warning)'],
  ['Yolda', 'var(--accent)'],
  ['Gecikti / süresini aştı', '#D0533A'],
  ['Planlı', 'var(--outline)'],
] as const;

export function ChartLegend({ hasOverlaps }: { hasOverlaps: boolean }) {
  return (
    <ul className={styles.legend}>
      {colors.map(([label, color]) => (
        <li key={label}>
          <span className={styles.mark} style={{ background: color }} />
          {label}
        </li>
      ))}
      {hasOverlaps && (
        <li>
          <span className={styles.ring} />
          Çakışma
        </li>
      )}
    </ul>
  );
}
