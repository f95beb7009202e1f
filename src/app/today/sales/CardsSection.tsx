import type { ReactNode } from 'react';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import styles from './CardsSection.module.css';

interface CardsSectionProps {
  title: string;
  trailing?: ReactNode;
  children: ReactNode;
}

/** A heading, and below it cards that stand by themselves. */
export const CardsSection = ({ title, trailing, children }: CardsSectionProps) => (
  <section>
    <SectionHeading title={title} trailing={trailing} />
    <div className={styles.cards}>{children}</div>
  </section>
);
