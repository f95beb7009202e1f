import type { ReactNode } from 'react';
import { PipelineCard } from '#/jobs/pipeline/PipelineCard';
import { SkeletonLines } from '#/kit/views/SkeletonBar';
import {
  type PipelineTarget,
  stageSumText,
  type WorkPipelineItem,
  type WorkPipelineStage,
} from '#/model/workPipeline';
import styles from './PipelineColumn.module.css';

interface PipelineColumnProps {
  stage: WorkPipelineStage;
  /** Those that the filter leaves over. */
  cards: readonly WorkPipelineItem[];
  isLoading: boolean;
  now: Date;
  showsAmounts: boolean;
  width: number;
  onTap: (target: PipelineTarget) => void;
  footer?: ReactNode;
}

export function PipelineColumn(column: PipelineColumnProps) {
  const { stage, cards, isLoading, now, showsAmounts, width, onTap, footer } = column;
  const sum = showsAmounts && stageSumText(stage.key, cards);
  return (
    <section className={styles.column} style={{ width }} aria-label={stage.title}>
      <div className={styles.heading}>
        <h2 className={styles.title}>{stage.title}</h2>
        {!isLoading && <span className={styles.count}>{cards.length}</span>}
      </div>
      {sum && <p className={styles.muted}>{sum}</p>}
      <ul className={styles.cards}>
        {cards.map((card) => (
          <li key={`${card.target.kind} ${card.target.id} ${card.subtitle}`}>
            <PipelineCard card={card} now={now} showsAmount={showsAmounts} onTap={() => onTap(card.target)} />
          </li>
        ))}
        {isLoading && (
          <li>
            <SkeletonLines count={3} />
          </li>
        )}
        {!isLoading && cards.length === 0 && (
          <li className={styles.muted}>
            {stage.items.length > 0 ? 'Süzgece uyan iş yok.' : 'Bu aşamada iş yok.'}
          </li>
        )}
      </ul>
      {footer}
    </section>
  );
}
