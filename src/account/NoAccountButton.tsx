import ButtonBase from '@mui/material/ButtonBase';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { supportPhone } from '#/platform/deployment';
import styles from './NoAccountButton.module.css';

const request = 'Merhaba, Ortafel hesabı açtırmak istiyorum.\nAdım soyadım: \nMesleğim: ';

/** Accounts are opened by people, so this asks one. */
export function NoAccountButton() {
  if (!supportPhone) return null;
  return (
    <ButtonBase className={styles.button} onClick={() => openWhatsAppChat(supportPhone, request)}>
      <span className={styles.dot} />
      Hesabın yok mu? WhatsApp'tan yaz
    </ButtonBase>
  );
}
