import { customerJobRowTexts } from '#/customers/card/customerJobRow';
import { StatusNote } from '#/kit/views/StatusNote';
import type { JobRecord } from '#/model/job';
import styles from './CustomerJobRow.module.css';

interface CustomerJobRowProps {
  job: JobRecord;
  now: Date;
  onTap: () => void;
}

export function CustomerJobRow({ job, now, onTap }: CustomerJobRowProps) {
  const { title, facts, amount, payment } = customerJobRowTexts(job, now);
  return (
    <li>
      <button type="button" className={styles.row} onClick={onTap}>
        <span className={styles.texts}>
          <span className={styles.title}>{title}</span>
          <span className={styles.facts}>{facts}</span>
        </span>
        {payment && (
          <span className={styles.money}>
            {amount && <span className={job.iptal ? styles.cancelled : styles.amount}>{amount}</span>}
            {payment.text && <StatusNote tone={payment.tone}>{payment.text}</StatusNote>}
          </span>
        )}
      </button>
    </li>
  );
}
