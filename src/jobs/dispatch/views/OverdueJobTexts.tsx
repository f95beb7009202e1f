import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { relativeDayAndTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { StatusNote } from '#/kit/views/StatusNote';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import { isOpenUrgentAppointment, overdueAppointmentLabel } from '#/model/appointmentState';
import { customerDisplayName, findCustomerById } from '#/model/customer';
import styles from './OverdueJobTexts.module.css';

interface OverdueJobTextsProps {
  job: AppointmentRecord;
  now: Date;
  /** Where work is given to technicians, work that nobody has is called so. */
  hasTeam: boolean;
  /** Stands last: who was to do it, or what is still to be paid. */
  more: string;
  onTap: () => void;
}

/** What was left over: whose, since when, and how far it came. */
export function OverdueJobTexts({ job, now, hasTeam, more, onTap }: OverdueJobTextsProps) {
  const customer = findCustomerById(useLive(useAppState().customers) ?? [], job.musteriId);
  const mark = overdueAppointmentLabel(job, hasTeam);
  const work = job.tur === 'kesif' ? 'Keşif' : appointmentWork(job);
  return (
    <button type="button" className={styles.texts} onClick={onTap}>
      <span className={styles.names}>
        <b>{customer ? customerDisplayName(customer) : job.musteriAd.trim() || 'Müşteri'}</b>
        {isOpenUrgentAppointment(job) && <StatusNote tone="hata">Acil</StatusNote>}
        <StatusNote tone={mark.tone}>{mark.text}</StatusNote>
      </span>
      <span className={styles.detail}>
        {joinNonBlankWithDot([relativeDayAndTime(job.zaman, now), work, more])}
      </span>
    </button>
  );
}
