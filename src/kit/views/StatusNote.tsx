import type { ReactNode } from 'react';
import { type StatusTone, toneColors } from '#/kit/statusTone';
import styles from './StatusNote.module.css';

/** A pill with a word or two: the state of a row, a count, "Acil". */
export function StatusNote({ tone, children }: { tone: StatusTone; children: ReactNode }) {
  return (
    <span className={tone === 'uyari' ? styles.warning : styles.pill} style={toneColors(tone)}>
      {children}
    </span>
  );
}
