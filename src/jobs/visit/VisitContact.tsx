import { callPhone, launchExternalUrl, openWhatsAppChat } from '#/kit/outside/outside';
import { buildMapsSearchLink, formatPhoneTr } from '#/kit/text/phones';
import { ContactButton, ContactButtons } from '#/kit/views/ContactButtons';
import { IconLine } from '#/kit/views/IconLine';
import type { CustomerRecord } from '#/model/customer';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconDirections from '~icons/ic/outline-directions';
import IconPlace from '~icons/ic/outline-place';
import IconNote from '~icons/ic/outline-sticky-note-2';
import styles from './AppointmentDetails.module.css';

export function VisitContact({ customer: { tel, adres, not } }: { customer: CustomerRecord }) {
  if (!tel && !adres && !not.trim()) return null;
  return (
    <div className={styles.contact}>
      {adres && <IconLine icon={IconPlace}>{adres}</IconLine>}
      {tel && <IconLine icon={IconCall}>{formatPhoneTr(tel)}</IconLine>}
      {not.trim() && <IconLine icon={IconNote}>{not.trim()}</IconLine>}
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
