import Button from '@mui/material/Button';
import { useBusiness, useRights } from '#/account/appState';
import { openRefundDialog } from '#/cash/refund/RefundDialog';
import { RefundEntries } from '#/cash/refund/RefundEntries';
import { refundableOfJob } from '#/jobs/actions/refundableOfJob';
import { formatLira } from '#/kit/text/money';
import { type JobRecord, jobWorkSummary } from '#/model/job';
import { refundedTotal } from '#/model/refund';
import IconUndo from '~icons/ic/round-undo';
import styles from './JobRefunds.module.css';

/** Money that was taken for a job before it was cancelled: what went back, and what could. */
export function JobRefunds({ job }: { job: JobRecord }) {
  const { usesCashDesk } = useRights();
  const { isletme } = useBusiness();
  const refundable = refundableOfJob(job);
  if (!job.iptal || (refundable === 0 && job.iadeler.length === 0)) return null;
  const amount = formatLira(refundable);
  const refund = { record: { isId: job.id }, name: jobWorkSummary(job), refundable };
  return (
    <div className={styles.refunds}>
      <RefundEntries entries={job.iadeler} />
      {refundable > 0 &&
        (usesCashDesk || !isletme ? (
          <Button variant="outlined" startIcon={<IconUndo />} onClick={() => openRefundDialog(refund)}>
            {refundedTotal(job) < 1 ? `Parayı iade et (${amount})` : `Kalanı iade et (${amount})`}
          </Button>
        ) : (
          <p className={styles.notRefunded}>İade edilmedi: {amount} · iadeyi kasayı tutan yazar.</p>
        ))}
    </div>
  );
}
