import type { ReactNode } from 'react';
import styles from './PageSubject.module.css';

/** Whom a page is about: the customer's name above what is written for him. */
export const PageSubject = ({ children }: { children: ReactNode }) => (
  <h2 className={styles.subject}>{children}</h2>
);
