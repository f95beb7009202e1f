import { formatLira } from '#/kit/text/money';
import { isWaitingTooLong, type WorkPipelineItem, waitingAgeText } from '#/model/workPipeline';
import IconFlag from '~icons/ic/outline-flag';
import styles from './PipelineCard.module.css';

interface PipelineCardProps {
  card: WorkPipelineItem;
  now: Date;
  showsAmount: boolean;
  onTap: () => void;
}

export function PipelineCard({ card, now, showsAmount, onTap }: PipelineCardProps) {
  const { title, subtitle, status, amount } = card;
  const waitsTooLong = isWaitingTooLong(card, now);
  const age = waitingAgeText(card, now);
  return (
    <button type="button" className={waitsTooLong ? styles.waiting : styles.card} onClick={onTap}>
      <b className={styles.title}>{title}</b>
      <span className={styles.subtitle}>{subtitle}</span>
      <span className={styles.line}>
        <span className={styles.status}>{status}</span>
        {showsAmount && amount !== null && amount > 0 && (
          <b className={styles.amount}>{formatLira(amount)}</b>
        )}
      </span>
      {waitsTooLong ? (
        <span className={styles.flag}>
          <IconFlag width={13} height={13} aria-hidden />
          {age}
        </span>
      ) : (
        <span className={styles.age}>{age}</span>
      )}
    </button>
  );
}
