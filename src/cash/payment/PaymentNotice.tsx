import type { ReactNode } from 'react';
import styles from './payment.module.css';

/** What somebody has to know before he takes money. */
export const PaymentNotice = ({ children }: { children: ReactNode }) =>
  children && <p className={styles.notice}>{children}</p>;
