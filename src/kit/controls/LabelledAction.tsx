import Button from '@mui/material/Button';
import { useBusy } from '#/kit/controls/useBusy';
import IconChat from '~icons/ic/outline-chat';
import styles from './LabelledAction.module.css';

interface LabelledActionProps {
  label: string;
  /** While it runs. */
  busyLabel?: string;
  /** It was started elsewhere. */
  busy?: boolean;
  onPressed: () => unknown;
}

/** The green button that opens a WhatsApp message. */
export function LabelledAction({ label, busyLabel = label, busy = false, onPressed }: LabelledActionProps) {
  const [isPressed, runOnce] = useBusy();
  const isBusy = busy || isPressed;
  return (
    <Button
      variant="contained"
      className={styles.whatsApp}
      startIcon={<IconChat />}
      loading={isBusy}
      loadingPosition="start"
      onClick={() => runOnce(onPressed)}
    >
      {isBusy ? busyLabel : label}
    </Button>
  );
}
