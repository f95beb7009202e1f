import Checkbox from '@mui/material/Checkbox';
import Switch from '@mui/material/Switch';
import { useId } from 'react';
import styles from './OptionRow.module.css';

interface OptionRowProps {
  kind: 'switch' | 'box';
  label: string;
  detail: string;
  on: boolean;
  onChanged: (on: boolean) => void;
  disabled?: boolean;
}

/** Something that is on or off, with what it means. The whole row can be tapped. */
export function OptionRow({ kind, label, detail, on, onChanged, disabled = false }: OptionRowProps) {
  const id = useId();
  const Control = kind === 'switch' ? Switch : Checkbox;
  return (
    <label className={disabled ? styles.disabled : styles.row} htmlFor={id}>
      <span className={styles.texts}>
        {label}
        <small>{detail}</small>
      </span>
      <Control id={id} checked={on} disabled={disabled} onChange={(_, checked) => onChanged(checked)} />
    </label>
  );
}
