import type { ReactNode } from 'react';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import type { StatusTone } from '#/kit/statusTone';
import { StatusNote } from '#/kit/views/StatusNote';
import styles from './ListCard.module.css';

interface ListCardProps {
  title: string;
  /** Beside the title, in its tone: how much there is. */
  count?: number | string;
  tone?: StatusTone;
  children: ReactNode;
}

/** A heading and its rows on a card of their own. */
export function ListCard({ title, count, tone = 'uyari', children }: ListCardProps) {
  const isCounted = count !== undefined && count !== 0;
  return (
    <section>
      <SectionHeading title={title} trailing={isCounted && <StatusNote tone={tone}>{count}</StatusNote>} />
      <div className={styles.card}>{children}</div>
    </section>
  );
}
