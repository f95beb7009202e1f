import type { ReactNode } from 'react';
import styles from './SignatureField.module.css';

interface SignatureFieldProps {
  /** What is signed, and by whom. */
  leading?: ReactNode;
  pad: ReactNode;
  /** Usually `SignatureActions`. */
  actions: ReactNode;
}

/** A page's body for signing: on a phone the pad takes all the room that is left. */
export function SignatureField({ leading, pad, actions }: SignatureFieldProps) {
  return (
    <div className={styles.field}>
      {leading}
      <div className={styles.pad}>{pad}</div>
      {actions}
    </div>
  );
}
