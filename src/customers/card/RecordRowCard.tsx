import type { ReactNode } from 'react';
import { dotsAtLineEnd } from '#/kit/text/phrases';
import styles from './RecordRowCard.module.css';

interface RecordRowCardProps {
  title: string;
  subtitle: string;
  trailing?: ReactNode;
  onTap: () => void;
}

/** A device or a contract on the customer's page. */
export function RecordRowCard({ title, subtitle, trailing, onTap }: RecordRowCardProps) {
  return (
    <button type="button" className={styles.card} onClick={onTap}>
      <span className={styles.title}>{dotsAtLineEnd(title)}</span>
      {trailing}
      {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
    </button>
  );
}
