import Button from '@mui/material/Button';
import type { CustomerTask } from '#/customers/card/useCustomerTasks';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { callPhone, openWhatsAppChat } from '#/kit/outside/outside';
import { formatPhoneTr } from '#/kit/text/phones';
import type { CustomerRecord } from '#/model/customer';
import { copyToClipboard } from '#/platform/clipboard';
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

interface CustomerQuickActionsProps {
  customer: CustomerRecord;
  tasks: CustomerTask[];
}

async function copyCustomerPhone({ tel }: Pick<CustomerRecord, 'tel'>): Promise<void> {
  const phone = formatPhoneTr(tel);
  const isCopied = await copyToClipboard(phone);
  showSnackMessage(isCopied ? `Numara kopyalandı: ${phone}` : 'Numara kopyalanamadı.');
}

/** On a wide screen, where nothing has to be in reach of a thumb and no telephone may be in the desk. */
export function CustomerQuickActions({ customer, tasks }: CustomerQuickActionsProps) {
  const { tel } = customer;
  return (
    <div className={styles.chips}>
      {tasks.map(({ label, icon: Picture, onPressed }) => (
        <Button key={label} variant="contained" startIcon={<Picture />} onClick={onPressed}>
          {label}
        </Button>
      ))}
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
