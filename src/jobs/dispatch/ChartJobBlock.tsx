import { jobProgress } from '#/jobs/dispatch/jobProgress';
import { appointmentPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatTimeHm } from '#/kit/text/dates';
import { isNotBlank } from '#/kit/text/phrases';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import { isOpenUrgentAppointment } from '#/model/appointmentState';
import IconUrgent from '~icons/ic/round-priority-high';
import styles from './ChartJobBlock.module.css';

interface ChartJobBlockProps {
  job: AppointmentRecord;
  /** With another job of the same technician. */
  overlaps: boolean;
  now: Date;
}

/** One job on the chart. What doesn't fit in is told when it is pointed at. */
export function ChartJobBlock({ job, overlaps, now }: ChartJobBlockProps) {
  const progress = jobProgress(job, now);
  const isUrgent = isOpenUrgentAppointment(job);
  const customer = job.musteriAd || 'Müşteri';
  const work = appointmentWork(job);
  const whole = [
    `${formatTimeHm(job.zaman)} · ${progress.text}`,
    isUrgent ? 'Acil' : '',
    customer,
    work,
    overlaps ? 'Saati başka işle çakışıyor' : '',
  ].filter(isNotBlank);
  return (
    <button
      type="button"
      className={`${chartBlockStyle[progress.text]} ${overlaps ? styles.overlapping : ''}`}
      title={whole.join('\n')}
      aria-label={whole.join(', ')}
      onClick={() => pushScreen(appointmentPage, { appointmentId: job.id })}
    >
      <b className={styles.time}>
        {formatTimeHm(job.zaman)} <span className={styles.state}>· {progress.text}</span>
      </b>
      <b className={isUrgent ? styles.urgent : styles.customer}>
        {isUrgent && <IconUrgent className={styles.mark} aria-hidden />}
        {customer}
      </b>
      <span className={styles.work}>{work}</span>
    </button>
  );
}

const chartBlockStyle = {
  Bitti: styles.done,
  'Süresini aştı': styles.late,
  Gecikti: styles.late,
  İşte: styles.atWork,
  Yolda: styles.onTheWay,
  Planlı: styles.planned,
};
