import type { FunctionComponent } from 'react';
import { useBusiness } from '#/account/appState';
import { appointmentInfoRows, type InfoKind } from '#/customers/appointments/appointmentInfoRows';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { useNow } from '#/kit/useNow';
import { Note } from '#/kit/views/Note';
import { StatusNote } from '#/kit/views/StatusNote';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import type { AppointmentRecord } from '#/model/appointment';
import { appointmentRowBadge } from '#/model/appointmentMarks';
import { isOpenUrgentAppointment } from '#/model/appointmentState';
import { whoGoes } from '#/model/technicianWhoLeft';
import IconWork from '~icons/ic/outline-build';
import IconTechnician from '~icons/ic/outline-engineering';
import IconMeeting from '~icons/ic/outline-handshake';
import IconPlace from '~icons/ic/outline-place';
import IconTime from '~icons/ic/outline-schedule';
import styles from './AppointmentSummarySheet.module.css';

/** For who may know of an appointment, but not change it. */
export function AppointmentSummarySheet({ appointment }: { appointment: AppointmentRecord }) {
  return (
    <SheetFrame>
      <AppointmentSummaryHeader appointment={appointment} now={useNow()} />
    </SheetFrame>
  );
}

const icons: Record<InfoKind, FunctionComponent> = {
  time: IconTime,
  meeting: IconMeeting,
  technician: IconTechnician,
  work: IconWork,
  place: IconPlace,
};

function AppointmentSummaryHeader({ appointment, now }: { appointment: AppointmentRecord; now: Date }) {
  const business = useBusiness();
  const badge = appointmentRowBadge(appointment, { today: now, business });
  const shown = { ...appointment, atananAd: whoGoes(appointment, business) };
  return (
    <div className={styles.summary}>
      <div className={styles.top}>
        <h2 className={styles.name}>
          <UrgentTitle urgent={isOpenUrgentAppointment(appointment)}>
            {appointment.musteriAd.trim() || 'Müşteri'}
          </UrgentTitle>
        </h2>
        {badge && <StatusNote tone={badge.tone}>{badge.text}</StatusNote>}
      </div>
      {appointmentInfoRows(shown).map(([kind, text]) => {
        const Picture = icons[kind];
        return (
          <p key={kind} className={styles.line}>
            <Picture aria-hidden />
            {text}
          </p>
        );
      })}
      <Note>
        {appointment.tur === 'gorusme'
          ? 'Görüşmeyi satışçısı yürütür.'
          : 'İşi planlama değiştirir; gün, saat ya da teknik servis için planlamaya yaz.'}
      </Note>
    </div>
  );
}
