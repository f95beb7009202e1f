import type { CSSProperties } from 'react';
import styles from './LabelValueRow.module.css';

interface LabelValueRowProps {
  label: string;
  value: string;
  emphasised?: boolean;
  color?: CSSProperties['color'];
}

/** One line of a block of totals. */
export function LabelValueRow({ label, value, emphasised, color }: LabelValueRowProps) {
  return (
    <div className={emphasised ? styles.emphasised : styles.row} style={{ color }}>
      <span className={styles.label}>{label}</span>
      <span className={styles.value}>{value}</span>
    </div>
  );
}
