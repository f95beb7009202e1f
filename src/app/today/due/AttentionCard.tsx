import type { ReactNode } from 'react';
import { SeeAllButton } from '#/jobs/dispatch/views/SeeAllButton';
import { StatusNote } from '#/kit/views/StatusNote';
import styles from './AttentionCard.module.css';

interface AttentionCardProps<Item> {
  title: string;
  /** How many, or how much. */
  badge: (items: readonly Item[]) => string;
  items: readonly Item[] | undefined;
  /** Without it, all of them stand here. */
  onSeeAll?: () => void;
  children: (item: Item) => ReactNode;
}

/** The first three of those whose time has come. Takes no room when there are none. */
export function AttentionCard<Item>({ title, badge, items, onSeeAll, children }: AttentionCardProps<Item>) {
  if (!items?.length) return null;
  return (
    <section className={styles.card}>
      <div className={styles.heading}>
        <h3 className={styles.title}>{title}</h3>
        <StatusNote tone="uyari">{badge(items)}</StatusNote>
      </div>
      <div>{(onSeeAll ? items.slice(0, 3) : items).map(children)}</div>
      {onSeeAll && items.length > 3 && (
        <div className={styles.seeAll}>
          <SeeAllButton count={items.length} onClick={onSeeAll} />
        </div>
      )}
    </section>
  );
}
