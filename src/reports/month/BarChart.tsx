import Tooltip from '@mui/material/Tooltip';
import styles from './BarChart.module.css';

export interface Bar {
  key: number;
  value: number;
  /** Below the bar; "" leaves the place empty. */
  label: string;
  /** Above the bar. */
  text?: string;
  /** Said when it is held or pointed at. */
  tip: string;
  isCurrent: boolean;
}

const tallest = 120;

/** Amounts side by side, the current one in full colour. */
export function BarChart({ bars, label }: { bars: readonly Bar[]; label: string }) {
  const highest = Math.max(1, ...bars.map(({ value }) => value));
  return (
    <ul className={styles.chart} aria-label={label}>
      {bars.map(({ key, value, label: below, text, tip, isCurrent }) => (
        <Tooltip key={key} title={tip} enterTouchDelay={200}>
          <li className={styles.column} aria-label={tip}>
            {text && <span className={styles.text}>{text}</span>}
            <span
              className={isCurrent ? styles.current : styles.bar}
              style={{ height: Math.max(3, (value * tallest) / highest) }}
            />
            <span className={styles.label}>{below}</span>
          </li>
        </Tooltip>
      ))}
    </ul>
  );
}
