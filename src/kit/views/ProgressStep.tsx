import type { ReactNode } from 'react';
import { StatusNote } from '#/kit/views/StatusNote';
import IconCheck from '~icons/ic/round-check';
import styles from './ProgressStep.module.css';

/** Done, now, or waiting its turn. */
export type StepState = 'tamam' | 'simdi' | 'sirada';

interface ProgressStepProps {
  title: string;
  subtitle?: string;
  state: StepState;
  /** What can be done in this step. */
  children?: ReactNode;
}

/** A step of the way, hung on a line; an `<ol>` stands around them. */
export function ProgressStep({ title, subtitle, state, children }: ProgressStepProps) {
  return (
    <li className={styles[state]} aria-current={state === 'simdi' ? 'step' : undefined}>
      <span className={styles.marker}>{state === 'tamam' && <IconCheck aria-label="Tamam" />}</span>
      <div className={styles.content}>
        <span className={styles.title}>
          {title}
          {state === 'simdi' && <StatusNote tone="bilgi">Şu an</StatusNote>}
        </span>
        {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
        {children && <div className={styles.action}>{children}</div>}
      </div>
    </li>
  );
}
