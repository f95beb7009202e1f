/*
 * Lays a list row beside a button for the one thing to do about it.
 */
import { ActionButton } from '#/kit/controls/ActionButton';
import { ListRow } from '#/kit/views/ListRow';
import styles from './AttentionRow.module.css';

interface AttentionRowProps {
  title: string;
  detail: string;
  actionLabel: string;
  onAction: () => unknown;
  onTap?: () => void;
}

/** Somebody to call or to write to, with the button for it. */
export function AttentionRow({ actionLabel, onAction, ...row }: AttentionRowProps) {
  // Rows in one list can share the same button text, so the accessible label adds the title to
  // tell them apart.
  return (
    <div className={styles.row}>
      <ListRow {...row} isShort />
      <ActionButton aria-label={`${actionLabel}: ${row.title}`} className={styles.action} onClick={onAction}>
        {actionLabel}
      </ActionButton>
    </div>
  );
}
