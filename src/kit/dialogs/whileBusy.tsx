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
  await openDialog(BusyDialog, { text, work });
  return work;
}

interface BusyDialogProps {
  text: string;
  work: Promise<unknown>;
  close: () => void;
}

function BusyDialog({ text, work, close }: BusyDialogProps) {
  useLeaveGuard({ holds: () => true, refused: () => {} });
  useEffect(() => {
    work.then(
      () => close(),
      () => close(),
    );
  }, [work, close]);
  return (
    <DialogFrame width={340}>
      <div className={styles.row} role="status">
        <CircularProgress size={22} thickness={5} aria-hidden />
        {text}
      </div>
    </DialogFrame>
  );
}
