import { ControlStateBadge } from '#/field/review/ControlStateBadge';
import { formatDate } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import styles from './JobReview.module.css';

export function JobReview({ appointment }: { appointment: AppointmentRecord }) {
  const { musteriAd, musteriAdres, zaman, atananAd, aciklama } = appointment;
  return (
    <div className={styles.page}>
      <h2 className={styles.name}>{musteriAd || 'Müşteri'}</h2>
      <p className={styles.muted}>
        {joinNonBlankWithDot([formatDate(zaman, 'd MMMM HH:mm'), atananAd, aciklama])}
      </p>
      {musteriAdres && <p className={styles.muted}>{musteriAdres}</p>}
      <ControlStateBadge appointment={appointment} />
    </div>
  );
}
