import Button from '@mui/material/Button';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';

interface Notice {
  title: string;
  text: string;
}

/** Tells what is too long or too important for the message bar, and waits until it was read. */
export const showNoticeDialog = (notice: Notice): Promise<void> => openDialog(NoticeDialog, notice);

function NoticeDialog({ title, text, close }: Notice & { close: () => void }) {
  return (
    <DialogFrame
      title={title}
      actions={
        <Button variant="contained" onClick={() => close()}>
          Tamam
        </Button>
      }
    >
      <span style={{ whiteSpace: 'pre-line' }}>{text}</span>
    </DialogFrame>
  );
}
