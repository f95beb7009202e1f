import Button from '@mui/material/Button';
import { formatDayMonthTime, formatDayMonthWeekday, formatTimeHm } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type AppointmentRecord, appointmentCancellation } from '#/model/appointment';
import styles from './cards.module.css';

interface CancelledAppointmentNoticeProps {
  appointment: AppointmentRecord;
  /** Given to those who may open it again. */
  onUndo?: () => void;
}

export function CancelledAppointmentNotice({ appointment, onUndo }: CancelledAppointmentNoticeProps) {
  const cancellation = appointmentCancellation(appointment);
  const reason = cancellation?.sebep.trim();
  const by = joinNonBlankWithDot([
    cancellation?.eden.trim() ?? '',
    cancellation?.tarih ? formatDayMonthTime(cancellation.tarih) : '',
  ]);
  return (
    <section className={styles.card}>
      <div className={styles.texts}>
        <b>Bu {appointment.tur === 'gorusme' ? 'görüşme' : 'randevu'} iptal edildi.</b>
        <span>
          {formatDayMonthWeekday(appointment.zaman)} · {formatTimeHm(appointment.zaman)}
        </span>
        {reason && <span>Sebep: {reason}</span>}
        {by && <span className={styles.muted}>{by}</span>}
      </div>
      {onUndo && <Button onClick={onUndo}>Geri al</Button>}
    </section>
  );
}
