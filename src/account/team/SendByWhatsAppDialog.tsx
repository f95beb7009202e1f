import Button from '@mui/material/Button';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import styles from './CredentialsDialog.module.css';

export const askSendByWhatsApp = async (text: string, title = 'Çalışan açıldı'): Promise<boolean> =>
  (await openDialog(SendByWhatsAppDialog, { text, title })) === true;

interface SendByWhatsAppDialogProps {
  text: string;
  title: string;
  close: (send?: boolean) => void;
}

function SendByWhatsAppDialog({ text, title, close }: SendByWhatsAppDialogProps) {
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
      <p className={styles.text}>{`${text}\n\nWhatsApp'la gönderilsin mi?`}</p>
    </DialogFrame>
  );
}
