import type { ReactNode } from 'react';
import { toneColors } from '#/kit/statusTone';
import { FitText } from '#/kit/views/FitText';
import type { StatTile } from '#/kit/views/StatTileRow';
import styles from './BalanceCard.module.css';

interface BalanceCardProps {
  tiles: StatTile[];
  note?: string | null;
  /** Buttons for what can be done about the balance. */
  actions?: ReactNode;
}

export function BalanceCard({ tiles, note, actions }: BalanceCardProps) {
  return (
    <section className={styles.card} aria-labelledby="bakiye">
      <h2 id="bakiye" className={styles.title}>
        BAKİYE
      </h2>
      <dl className={styles.tiles}>
        {tiles.map(({ label, value, tone }) => (
          <div key={label} className={styles.tile}>
            <dt>{label}</dt>
            <dd style={{ color: tone && toneColors(tone).color }}>
              <FitText>{value}</FitText>
            </dd>
          </div>
        ))}
      </dl>
      {note && <p className={styles.note}>{note}</p>}
      {actions && <div className={styles.actions}>{actions}</div>}
    </section>
  );
}
