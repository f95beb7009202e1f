import { refundEntryText } from '#/cash/refund/refundTexts';
import type { RefundEntry } from '#/model/refund';
import styles from './RefundEntries.module.css';

/** What was given back, in the order in which it happened. */
export function RefundEntries({ entries }: { entries: readonly RefundEntry[] }) {
  if (entries.length === 0) return null;
  return (
    <ul className={styles.entries}>
      {entries.map((entry, index) => (
        <li key={`${index} ${entry.tarih}`} className={entry.iptal ? styles.cancelled : undefined}>
          {refundEntryText(entry)}
        </li>
      ))}
    </ul>
  );
}
