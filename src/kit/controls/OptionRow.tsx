import Checkbox from '@mui/material/Checkbox';
import Switch from '@mui/material/Switch';
import { useId } from 'react';
import type { Icon } from '#/kit/views/icon';
import styles from './OptionRow.module.css';

interface OptionRowProps {
  kind: 'switch' | 'box';
  icon?: Icon;
  label: string;
  detail?: string;
  on: boolean;
  onChanged: (on: boolean) => void;
  disabled?: boolean;
}

/** Something that is on or off, with what it means. The whole row can be tapped. */
export function OptionRow(option: OptionRowProps) {
  const { kind, icon: Picture, label, detail, on, onChanged, disabled = false } = option;
  const id = useId();
  const Control = kind === 'switch' ? Switch : Checkbox;
  return (
    <label className={disabled ? styles.disabled : styles.row} htmlFor={id}>
      {Picture && <Picture className={styles.icon} aria-hidden />}
      <span className={styles.texts}>
        {label}
        {detail && <small>{detail}</small>}
      </span>
      <Control id={id} checked={on} disabled={disabled} onChange={(_, checked) => onChanged(checked)} />
    </label>
  );
}
