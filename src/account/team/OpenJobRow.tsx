import { jobTimeLabel } from '#/account/team/jobTimeLabel';
import { StatusNote } from '#/kit/views/StatusNote';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import { appointmentStateLabel, isUnderway } from '#/model/appointmentState';
import styles from './OpenJobRow.module.css';

/** An open job, told to somebody who decides what becomes of it. */
export function OpenJobRow({ job, now }: { job: AppointmentRecord; now: Date }) {
  const detail = appointmentWork(job);
  return (
    <div className={styles.row}>
      <b className={styles.time}>{jobTimeLabel(job, now)}</b>
      <span className={styles.texts}>
        <span className={styles.customer}>{job.musteriAd || 'Müşteri'}</span>
        {detail && <span className={styles.detail}>{detail}</span>}
      </span>
      <StatusNote tone={isUnderway(job) ? 'uyari' : 'sonuk'}>{appointmentStateLabel(job)}</StatusNote>
    </div>
  );
}
