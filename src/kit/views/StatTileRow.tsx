import { type StatusTone, toneColors } from '#/kit/statusTone';
import { FitText } from '#/kit/views/FitText';
import styles from './StatTileRow.module.css';

export interface StatTile {
  /** Undefined while it loads. */
  value: string | number | undefined;
  label: string;
  tone?: StatusTone;
}

export function StatTileRow({ tiles }: { tiles: StatTile[] }) {
  return (
    <div className={styles.row}>
      {tiles.map(({ value, label, tone }) => (
        <div key={label} className={styles.tile}>
          <span className={styles.value} style={{ color: tone && toneColors(tone).color }}>
            <FitText>{value}</FitText>
          </span>
          <span className={styles.label}>{label}</span>
        </div>
      ))}
    </div>
  );
}
