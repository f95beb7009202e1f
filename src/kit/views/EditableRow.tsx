import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import type { ReactNode } from 'react';
import type { Icon } from '#/kit/views/icon';
import IconRemove from '~icons/ic/round-close';
import styles from './EditableRow.module.css';

interface EditableRowProps {
  icon?: Icon;
  title: string;
  subtitle: string;
  warns?: boolean;
  /** Below the subtitle. */
  notice?: ReactNode;
  amount: string;
  removeLabel: string;
  onEdit: () => void;
  onRemove: () => void;
}

/** Goods or labour on a quote or a job: a tap changes it, the cross takes it off. */
export function EditableRow(row: EditableRowProps) {
  const Picture = row.icon;
  return (
    <li className={styles.row}>
      <button type="button" className={styles.content} onClick={row.onEdit}>
        {Picture && <Picture className={styles.icon} aria-hidden />}
        <span className={styles.texts}>
          <span className={styles.title}>{row.title}</span>
          {row.subtitle && (
            <span className={row.warns ? styles.warning : styles.subtitle}>{row.subtitle}</span>
          )}
          {row.notice}
        </span>
        <span className={styles.amount}>{row.amount}</span>
      </button>
      <Tooltip title={row.removeLabel}>
        <IconButton aria-label={`${row.removeLabel}: ${row.title}`} onClick={row.onRemove}>
          <IconRemove />
        </IconButton>
      </Tooltip>
    </li>
  );
}
