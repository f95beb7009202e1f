import type { ReactNode } from 'react';
import IconCheck from '~icons/ic/round-check';
import styles from './PickChip.module.css';

/** Chips for choices that may carry the same name, such as two colleagues called Ali. */
export function PickChips({ label, children }: { label: string; children: ReactNode }) {
  return (
    <fieldset className={styles.group} aria-label={label}>
      {children}
    </fieldset>
  );
}

interface PickChipProps {
  label: string;
  picked: boolean;
  onTap: () => void;
}

export function PickChip({ label, picked, onTap }: PickChipProps) {
  return (
    <button type="button" className={styles.chip} aria-pressed={picked} onClick={onTap}>
      {picked && <IconCheck width={16} height={16} aria-hidden />}
      {label}
    </button>
  );
}
