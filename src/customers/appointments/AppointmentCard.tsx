import { memo } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { appointmentProgress } from '#/customers/appointments/appointmentProgress';
import { openAppointment } from '#/customers/appointments/openAppointment';
import { ProgressSegments } from '#/customers/appointments/ProgressSegments';
import { useLive } from '#/data/useLive';
import { formatDate, formatTimeHm } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { StatusNote } from '#/kit/views/StatusNote';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import type { AppointmentRecord } from '#/model/appointment';
import { type AppointmentMark, appointmentTone, isMeetingFor, meetingMark } from '#/model/appointmentMarks';
import { appointmentStateLabel, isOpenUrgentAppointment } from '#/model/appointmentState';
import IconPerson from '~icons/ic/outline-person';
import styles from './AppointmentCard.module.css';

interface AppointmentCardProps {
  appointment: AppointmentRecord;
  /** In a list of several days. */
  showsDate?: boolean;
}

/** One appointment of a day: when, where, what, and how far it is. */
export const AppointmentCard = memo(function AppointmentCard(card: AppointmentCardProps) {
  const { appointment: one, showsDate } = card;
  const session = useAppState();
  const business = useBusiness();
  const person = useCurrentUser();
  const progress = {
    salesAwaitingAppointment: useLive(session.salesAwaitingAppointment),
    openAppointments: useLive(session.openAppointments),
  };
  const isMeeting = isMeetingFor(one, business);
  const isCancelled = one.durum === 'iptal';
  const mark: AppointmentMark = isMeeting
    ? meetingMark(one, business, progress)
    : { tone: appointmentTone(one), text: appointmentStateLabel(one) };
  const details = joinNonBlankWithDot([one.aciklama, one.cihazBaslik]);
  const hasDetails = one.tur === 'gorusme' || one.atananAd || details;

  return (
    <button type="button" className={styles.card} onClick={() => openAppointment(one, person, business)}>
      <span className={styles.when}>
        <b className={isCancelled ? styles.struck : undefined}>{formatTimeHm(one.zaman)}</b>
        {showsDate && <small>{formatDate(one.zaman, 'EEE d')}</small>}
      </span>
      <span className={styles.content}>
        <span className={styles.top}>
          <span className={styles.name}>
            <UrgentTitle urgent={isOpenUrgentAppointment(one)} maxLines={2}>
              {one.musteriAd || 'Müşteri'}
            </UrgentTitle>
          </span>
          {one.durum !== 'bekliyor' && <StatusNote tone={mark.tone}>{mark.text}</StatusNote>}
        </span>
        {hasDetails && (
          <span className={styles.details}>
            {one.tur === 'gorusme' && 'Görüşme'}
            {one.tur === 'gorusme' && (one.atananAd || details) && ' · '}
            {one.atananAd && (
              <>
                <IconPerson aria-hidden /> {one.atananAd}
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
