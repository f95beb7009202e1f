import Button from '@mui/material/Button';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { formatPhoneTr } from '#/kit/text/phones';
import styles from './CredentialsDialog.module.css';

/** A slip in the number would give the password to a stranger, so the question names it. */
export const askSendByWhatsApp = async (
  text: string,
  phone: string,
  title = 'Çalışan açıldı',
): Promise<boolean> => (await openDialog(SendByWhatsAppDialog, { text, phone, title })) === true;

interface SendByWhatsAppDialogProps {
  text: string;
  phone: string;
  title: string;
  close: (send?: boolean) => void;
}

function SendByWhatsAppDialog({ text, phone, title, close }: SendByWhatsAppDialogProps) {
  // The password is seen only here: a tap beside the dialog must not lose it.
  useLeaveGuard({ holds: () => true, refused: () => {} });
  return (
    <DialogFrame
      title={title}
      actions={
        <>
          <Button onClick={() => close(false)}>Ekranda göster</Button>
          <Button variant="contained" onClick={() => close(true)}>
            WhatsApp'la gönder
          </Button>
        </>
      }
    >
      <p
        className={styles.text}
      >{`${text}\n\n${formatPhoneTr(phone)} numarasına WhatsApp'la gönderilsin mi?`}</p>
    </DialogFrame>
  );
}
