import { ActionButton } from '#/kit/controls/ActionButton';
import IconChat from '~icons/ic/outline-chat';
import styles from './LabelledAction.module.css';

/** The green button that opens a WhatsApp message. */
export function LabelledAction({ label, onPressed }: { label: string; onPressed: () => unknown }) {
  return (
    <ActionButton
      variant="contained"
      className={styles.whatsApp}
      startIcon={<IconChat />}
      onClick={onPressed}
    >
      {label}
    </ActionButton>
  );
}
