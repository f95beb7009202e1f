import Button from '@mui/material/Button';
import { copyCustomerPhone } from '#/customers/card/copyCustomerPhone';
import { callPhone, openWhatsAppChat } from '#/kit/outside/outside';
import type { CustomerRecord } from '#/model/customer';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconCopy from '~icons/ic/outline-content-copy';
import styles from './CustomerContact.module.css';

/** The two large buttons of the phone. */
export function CallWhatsAppButtons({ customer: { tel } }: { customer: CustomerRecord }) {
  return (
    <div className={styles.pair}>
      <Button variant="contained" startIcon={<IconCall />} disabled={!tel} onClick={() => callPhone(tel)}>
        Ara
      </Button>
      <Button
        variant="outlined"
        color="success"
        startIcon={<IconChat />}
        disabled={!tel}
        onClick={() => openWhatsAppChat(tel)}
      >
        WhatsApp
      </Button>
    </div>
  );
}

/** Where there is a desk there may be no telephone in it. */
export function CustomerQuickActions({ customer }: { customer: CustomerRecord }) {
  const { tel } = customer;
  return (
    <div className={styles.chips}>
      <Button
        variant="outlined"
        startIcon={<IconCopy />}
        disabled={!tel}
        onClick={() => copyCustomerPhone(customer)}
      >
        Numarayı kopyala
      </Button>
      <Button
        variant="outlined"
        startIcon={<IconChat />}
        disabled={!tel}
        onClick={() => openWhatsAppChat(tel)}
      >
        WhatsApp
      </Button>
    </div>
  );
}
