import { MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { toneColors } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { InitialsBadge } from '#/kit/views/InitialsBadge';
import IconBlock from '~icons/ic/round-block';
import styles from './LedgerEntryRow.module.css';

interface LedgerEntryRowProps {
  badge: string;
  title: string;
  subtitle: string;
  /** Whole lira, without a sign. */
  amount: number;
  isIncome: boolean;
  /** Cancelled money stays in the list, struck through. */
  isCancelled?: boolean;
  /** Listed, but in no sum yet. */
  isUncounted?: boolean;
  onTap?: () => void;
  onCancel?: () => void;
}

/** Money that came in or went out. */
export function LedgerEntryRow(entry: LedgerEntryRowProps) {
  const { isIncome, isCancelled, isUncounted, onTap, onCancel } = entry;
  const amountColor = isUncounted ? 'var(--inkMuted)' : isIncome ? toneColors('tamam').color : undefined;
  const content = (
    <>
      <InitialsBadge text={entry.badge} muted={isCancelled} />
      <span className={styles.texts}>
        <span className={styles.title}>{entry.title}</span>
        <span className={styles.subtitle}>{entry.subtitle}</span>
      </span>
      <span className={styles.amount} style={isCancelled ? undefined : { color: amountColor }}>
        {isIncome ? '+' : '−'}
        {formatLira(entry.amount)}
      </span>
    </>
  );
  return (
    <div className={isCancelled ? styles.cancelled : styles.row}>
      {onTap ? (
        <button type="button" className={styles.entry} onClick={onTap}>
          {content}
        </button>
      ) : (
        <div className={styles.entry}>{content}</div>
      )}
      {onCancel && (
        <MoreActionsMenu
          tooltip="Diğer işlemler"
          of={[entry.title, entry.subtitle, formatLira(entry.amount)].join(', ')}
          actions={[
            {
              label: 'İptal et',
              detail: 'Toplamlara girmez; kayıt üstü çizili kalır. Sebebi sorulur.',
              icon: IconBlock,
              destructive: true,
              onSelected: onCancel,
            },
          ]}
        />
      )}
    </div>
  );
}
