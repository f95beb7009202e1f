import { useBusiness } from '#/account/appState';
import { type PlanCard, planRowTexts } from '#/jobs/calendar/teamPlan';
import type { StatusTone } from '#/kit/statusTone';
import { formatTimeHm } from '#/kit/text/dates';
import { StatusNote } from '#/kit/views/StatusNote';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import type { AppointmentRecord } from '#/model/appointment';
import type { SalesProgress } from '#/model/appointmentMarks';
import { isOpenUrgentAppointment } from '#/model/appointmentState';
import styles from './PlanDayCard.module.css';

interface PlanDayCardProps {
  card: PlanCard;
  isPastDay: boolean;
  now: Date;
  progress: SalesProgress;
  onTap: (appointment: AppointmentRecord) => void;
}

/** One technician's day. */
export function PlanDayCard({ card, isPastDay, now, progress, onTap }: PlanDayCardProps) {
  const business = useBusiness();
  const count = card.appointments.length;
  return (
    <section className={styles.card}>
      <div className={styles.header}>
        <h2 className={styles.name}>{card.name}</h2>
        <StatusNote tone={countTone(card, isPastDay)}>
          {count === 0 ? 'Boş' : `${count} ${card.kind === 'meetings' ? 'görüşme' : 'iş'}`}
        </StatusNote>
      </div>
      {count === 0 && (
        <p className={styles.free}>{isPastDay ? 'Bu gün işi yoktu.' : 'Bu gün işi yok; iş verilebilir.'}</p>
      )}
      {card.appointments.map((one) => (
        <PlanDayRow
          key={one.id}
          appointment={one}
          {...planRowTexts(one, now, { ...progress, business })}
          onTap={() => onTap(one)}
        />
      ))}
    </section>
  );
}

function countTone({ kind, appointments }: PlanCard, isPastDay: boolean): StatusTone {
  if (kind === 'unassigned') return 'uyari';
  if (appointments.length > 0) return 'bilgi';
  return isPastDay ? 'sonuk' : 'tamam';
}

interface PlanDayRowProps {
  appointment: AppointmentRecord;
  detail: string;
  state: string;
  onTap: () => void;
}

function PlanDayRow({ appointment, detail, state, onTap }: PlanDayRowProps) {
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      <span className={styles.time}>{formatTimeHm(appointment.zaman)}</span>
      <span className={styles.texts}>
        <span className={styles.customer}>
          <UrgentTitle urgent={isOpenUrgentAppointment(appointment)}>
            {appointment.musteriAd || 'Müşteri'}
          </UrgentTitle>
        </span>
        {detail && <span className={styles.detail}>{detail}</span>}
      </span>
      {state && <span className={styles.state}>{state}</span>}
    </button>
  );
}
