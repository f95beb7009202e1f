import type { ReactNode } from 'react';
import styles from './RowAmount.module.css';

interface RowAmountProps {
  color?: string | undefined;
  isCancelled?: boolean;
  /** Below the amount. */
  detail?: ReactNode;
  children: ReactNode;
}

/** The money or quantity at the end of a row. */
export function RowAmount({ color, isCancelled = false, detail, children }: RowAmountProps) {
  return (
    <span className={styles.amount}>
      {isCancelled ? <s>{children}</s> : <b style={{ color }}>{children}</b>}
      {detail && <small>{detail}</small>}
    </span>
  );
}
