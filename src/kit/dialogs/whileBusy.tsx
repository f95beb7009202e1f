import CircularProgress from '@mui/material/CircularProgress';
import { useEffect } from 'react';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import styles from './whileBusy.module.css';

/**
 * Covers the screen while something runs that mustn't be started twice, and gives its outcome. Nobody can leave
 * it, so `work` has to end by itself: a call needs a time limit.
 */
export async function whileBusy<Outcome>(text: string, work: Promise<Outcome>): Promise<Outcome> {
  const ended = work.then(
    () => {},
    () => {},
  );
  await openDialog(BusyDialog, { text, ended });
  return work;
}

interface BusyDialogProps {
  text: string;
  ended: Promise<void>;
  close: () => void;
}

function BusyDialog({ text, ended, close }: BusyDialogProps) {
  useLeaveGuard({ holds: () => true, refused: () => {} });
  useEffect(() => {
    void ended.then(() => close());
  }, [ended, close]);
  return (
    <DialogFrame width={340}>
      <div className={styles.row} role="status">
        <CircularProgress size={22} thickness={5} aria-hidden />
        {text}
      </div>
    </DialogFrame>
  );
}
