import { memo } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { appointmentProgress } from '#/customers/appointments/appointmentProgress';
import { openAppointment } from '#/customers/appointments/openAppointment';
import { ProgressSegments } from '#/customers/appointments/ProgressSegments';
import { useLive } from '#/data/useLive';
import { formatDate, formatTimeHm } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { useNow } from '#/kit/useNow';
import { StatusNote } from '#/kit/views/StatusNote';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import { appointmentRowBadge, isMeetingFor } from '#/model/appointmentMarks';
import { isOpenUrgentAppointment } from '#/model/appointmentState';
import { whoGoes } from '#/model/technicianWhoLeft';
import { unlessOwnName } from '#/model/user';
import IconPerson from '~icons/ic/outline-person';
import styles from './AppointmentCard.module.css';

interface AppointmentCardProps {
  appointment: AppointmentRecord;
  /** In a list of several days. */
  showsDate?: boolean;
  /** Among his other records, where his name would only be repeated. */
  isOnCustomersPage?: boolean;
}

/** One appointment: when, whose, what, and how far it is. */
export const AppointmentCard = memo(function AppointmentCard(card: AppointmentCardProps) {
  const { appointment: one, showsDate, isOnCustomersPage = false } = card;
  const session = useAppState();
  const business = useBusiness();
  const person = useCurrentUser();
  const progress = {
    salesAwaitingAppointment: useLive(session.salesAwaitingAppointment),
    openAppointments: useLive(session.openAppointments),
  };
  const isMeeting = isMeetingFor(one, business);
  const isCancelled = one.durum === 'iptal';
  const badge = appointmentRowBadge(one, { today: useNow(), business, progress });
  const title = isOnCustomersPage
    ? appointmentWork(one) || (isMeeting ? 'Görüşme' : 'İş')
    : one.musteriAd || 'Müşteri';
  const kind = one.tur === 'gorusme' && title !== 'Görüşme' && 'Görüşme';
  const details = joinNonBlankWithDot(
    [one.aciklama, one.cihazBaslik].filter((text) => text.trim() !== title),
  );
  const assignee = unlessOwnName(whoGoes(one, business), business);
  const hasDetails = kind || assignee || details;

  return (
    <button
      type="button"
      className={styles.card}
      onClick={() => openAppointment(one, person, business, isOnCustomersPage)}
    >
      <span className={styles.when}>
        <b className={isCancelled ? styles.struck : undefined}>{formatTimeHm(one.zaman)}</b>
        {showsDate && <small>{formatDate(one.zaman, 'd MMM')}</small>}
      </span>
      <span className={styles.content}>
        <span className={styles.top}>
          <span className={styles.name}>
            <UrgentTitle urgent={isOpenUrgentAppointment(one)} maxLines={isOnCustomersPage ? 4 : 2}>
              {title}
            </UrgentTitle>
          </span>
          {badge && <StatusNote tone={badge.tone}>{badge.text}</StatusNote>}
        </span>
        {hasDetails && (
          <span className={styles.details}>
            {kind}
            {kind && (assignee || details) && ' · '}
            {assignee && (
              <>
                <IconPerson aria-hidden /> {assignee}
                {details && ' · '}
              </>
            )}
            {details}
          </span>
        )}
        {!isCancelled && <ProgressSegments {...appointmentProgress(one, isMeeting)} />}
      </span>
    </button>
  );
});
