import Switch from '@mui/material/Switch';
import { useId } from 'react';
import type { Icon } from '#/kit/views/icon';
import styles from './SheetAction.module.css';

interface SheetSwitchProps {
  icon: Icon;
  label: string;
  detail?: string;
  on: boolean;
  onChanged: (on: boolean) => void;
}

/** Something in a sheet that is on or off. */
export function SheetSwitch({ icon: Picture, label, detail, on, onChanged }: SheetSwitchProps) {
  const id = useId();
  return (
    <label className={styles.row} htmlFor={id}>
      <Picture className={styles.icon} aria-hidden />
      <span className={styles.texts}>
        {label}
        {detail && <small>{detail}</small>}
      </span>
      <Switch id={id} checked={on} onChange={(_, checked) => onChanged(checked)} />
    </label>
  );
}
