import Button from '@mui/material/Button';
import { useAppState, useRights } from '#/account/appState';
import { showNoteToTechnician } from '#/data/appointmentWrites';
import { showsTechnician, type Visit } from '#/jobs/visit/visitSteps';
import { callPhone, launchExternalUrl, openWhatsAppChat } from '#/kit/outside/outside';
import { buildMapsSearchLink, formatPhoneTr } from '#/kit/text/phones';
import { ContactButton, ContactButtons } from '#/kit/views/ContactButtons';
import { IconLine } from '#/kit/views/IconLine';
import { isAppointmentOpen } from '#/model/appointmentState';
import type { CustomerRecord } from '#/model/customer';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconDirections from '~icons/ic/outline-directions';
import IconPlace from '~icons/ic/outline-place';
import IconNote from '~icons/ic/outline-sticky-note-2';
import styles from './AppointmentDetails.module.css';

interface VisitContactProps {
  customer: CustomerRecord;
  visit: Visit;
}

export function VisitContact({ customer: { tel, adres, not }, visit }: VisitContactProps) {
  const { repository } = useAppState();
  const { isOffice } = useRights();
  if (!tel && !adres && !not.trim()) return null;
  const { appointment } = visit;
  // Nobody wrote it for technicians: "Geç öder" goes to none of them unless somebody wants it.
  const mayPassOn =
    isOffice &&
    not.trim() &&
    !appointment.musteriNot &&
    showsTechnician(visit) &&
    isAppointmentOpen(appointment);
  return (
    <div className={styles.contact}>
      {adres && <IconLine icon={IconPlace}>{adres}</IconLine>}
      {tel && <IconLine icon={IconCall}>{formatPhoneTr(tel)}</IconLine>}
      {not.trim() && <IconLine icon={IconNote}>{not.trim()}</IconLine>}
      {mayPassOn && (
        <Button
          className={styles.tellNote}
          onClick={() => showNoteToTechnician(repository, appointment.id, not)}
        >
          Notu ustaya da göster
        </Button>
      )}
      {(tel || adres) && (
        <ContactButtons>
          {tel && <ContactButton icon={IconCall} label="Ara" onPressed={() => callPhone(tel)} />}
          {tel && <ContactButton icon={IconChat} label="WhatsApp" onPressed={() => openWhatsAppChat(tel)} />}
          {adres && (
            <ContactButton
              icon={IconDirections}
              label="Yol tarifi"
              onPressed={() => launchExternalUrl(buildMapsSearchLink(adres))}
            />
          )}
        </ContactButtons>
      )}
    </div>
  );
}
