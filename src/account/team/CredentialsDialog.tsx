import Button from '@mui/material/Button';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { copyToClipboard } from '#/platform/clipboard';
import styles from './CredentialsDialog.module.css';

/** The only sight of a new password. */
export const showCredentialsDialog = (text: string, title = 'Çalışan açıldı') =>
  openDialog(CredentialsDialog, { text, title });

interface CredentialsDialogProps {
  text: string;
  title: string;
  close: () => void;
}

function CredentialsDialog({ text, title, close }: CredentialsDialogProps) {
  // A tap beside the dialog must not lose it.
  useLeaveGuard({ holds: () => true, refused: () => {} });

  async function copy() {
    showSnackMessage((await copyToClipboard(text)) ? 'Kopyalandı.' : 'Kopyalanamadı; yazıyı seçip kopyala.');
  }
  return (
    <DialogFrame
      title={title}
      actions={
        <>
          <Button onClick={copy}>Kopyala</Button>
          <Button variant="contained" onClick={() => close()}>
            Tamam
          </Button>
        </>
      }
    >
      <p className={styles.text}>{text}</p>
      <p className={styles.note}>Bu bilgiyi kullanıcıya ver; şifre sonra burada görünmez.</p>
    </DialogFrame>
  );
}
