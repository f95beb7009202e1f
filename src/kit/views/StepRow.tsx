import type { ReactNode } from 'react';
import IconDone from '~icons/ic/round-check-circle';
import IconOpen from '~icons/ic/round-radio-button-unchecked';
import styles from './StepRow.module.css';

interface StepRowProps {
  done: boolean;
  title: string;
  subtitle?: string;
  /** What can be done in this step. */
  children?: ReactNode;
}

/** One of the steps that lead to something, such as a meeting to its quote. */
export function StepRow({ done, title, subtitle, children }: StepRowProps) {
  return (
    <div className={styles.step}>
      {done ? (
        <IconDone aria-label="Tamam" className={styles.done} />
      ) : (
        <IconOpen aria-hidden className={styles.open} />
      )}
      <div className={styles.content}>
        <b>{title}</b>
        {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
        {children}
      </div>
    </div>
  );
}
