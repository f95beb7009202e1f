import Button from '@mui/material/Button';
import { callPhone, launchExternalUrl, openWhatsAppChat } from '#/kit/outside/outside';
import { buildMapsSearchLink } from '#/kit/text/phones';
import type { CustomerRecord } from '#/model/customer';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconDirections from '~icons/ic/outline-directions';
import styles from './OpenMeeting.module.css';

export function MeetingContact({ customer: { tel, adres } }: { customer: CustomerRecord }) {
  if (!tel && !adres) return null;
  return (
    <div className={styles.contact}>
      {tel && (
        <>
          <Button variant="outlined" startIcon={<IconCall />} onClick={() => callPhone(tel)}>
            Ara
          </Button>
          <Button variant="outlined" startIcon={<IconChat />} onClick={() => openWhatsAppChat(tel)}>
            WhatsApp
          </Button>
        </>
      )}
      {adres && (
        <Button
          variant="outlined"
          startIcon={<IconDirections />}
          onClick={() => launchExternalUrl(buildMapsSearchLink(adres))}
        >
          Yol tarifi
        </Button>
      )}
    </div>
  );
}
