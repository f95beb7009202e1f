import Button from '@mui/material/Button';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';

interface Question {
  title: string;
  text: string;
  /** The button that goes on, "Sil" unless told otherwise. */
  yes?: string;
  /** "Vazgeç" unless the answer is more than stepping back. */
  no?: string;
  /** False for what can be undone: the button then isn't red. */
  destructive?: boolean;
}

/** Asks before something is done. Leaving the question means no. */
export async function confirmAction(question: Question): Promise<boolean> {
  return (await openDialog(ConfirmDialog, question)) === true;
}

interface ConfirmDialogProps extends Question {
  close: (confirmed?: boolean) => void;
}

function ConfirmDialog({
  title,
  text,
  yes = 'Sil',
  no = 'Vazgeç',
  destructive = true,
  close,
}: ConfirmDialogProps) {
  return (
    <DialogFrame
      title={title}
      actions={
        <>
          <Button onClick={() => close(false)}>{no}</Button>
          <Button variant="contained" color={destructive ? 'error' : 'primary'} onClick={() => close(true)}>
            {yes}
          </Button>
        </>
      }
    >
      <span style={{ whiteSpace: 'pre-line' }}>{text}</span>
    </DialogFrame>
  );
}
