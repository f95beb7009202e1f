import Button from '@mui/material/Button';
import { useBusy } from '#/kit/controls/useBusy';
import IconChat from '~icons/ic/outline-chat';
import styles from './LabelledAction.module.css';

interface LabelledActionProps {
  label: string;
  /** While it runs. */
  busyLabel?: string;
  onPressed: () => unknown;
}

/** The green button that opens a WhatsApp message. */
export function LabelledAction({ label, busyLabel = label, onPressed }: LabelledActionProps) {
  const [busy, runOnce] = useBusy();
  return (
    <Button
      variant="contained"
      className={styles.whatsApp}
      startIcon={<IconChat />}
      loading={busy}
      loadingPosition="start"
      onClick={() => runOnce(onPressed)}
    >
      {busy ? busyLabel : label}
    </Button>
  );
}
