import { customerJobRowTexts } from '#/customers/card/customerJobRow';
import { StatusNote } from '#/kit/views/StatusNote';
import type { JobRecord } from '#/model/job';
import styles from './CustomerJobRow.module.css';

export function CustomerJobRow({ job, now }: { job: JobRecord; now: Date }) {
  const { title, facts, amount, payment } = customerJobRowTexts(job, now);
  return (
    <li className={styles.row}>
      <div className={styles.texts}>
        <div className={styles.title}>{title}</div>
        <div className={styles.facts}>{facts}</div>
      </div>
      {payment && (
        <div className={styles.money}>
          {amount && <span className={job.iptal ? styles.cancelled : styles.amount}>{amount}</span>}
          {payment.text && <StatusNote tone={payment.tone}>{payment.text}</StatusNote>}
        </div>
      )}
    </li>
  );
}
