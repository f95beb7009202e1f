import Fab from '@mui/material/Fab';
import type { Icon } from '#/kit/views/icon';
import styles from './FloatingAction.module.css';

interface FloatingActionProps {
  icon: Icon;
  label: string;
  onPressed: () => void;
}

/**
 * What a page is mostly opened for, in reach of the thumb. It is seen last, wherever it stands in the page: above a long
 * list, keyboard and screen reader come to it first.
 */
export function FloatingAction({ icon: Picture, label, onPressed }: FloatingActionProps) {
  return (
    <Fab variant="extended" className={styles.action} data-bottom-bar onClick={onPressed}>
      <Picture />
      {label}
    </Fab>
  );
}
