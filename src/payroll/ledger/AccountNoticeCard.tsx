/*
 * Draws a message with up to two answers and reports the chosen one through onAnswer as true or
 * false. An answer whose label is missing gets no button, so a card with neither is plain
 * information.
 */
import { ActionButton } from '#/kit/controls/ActionButton';
import { toneColors } from '#/kit/statusTone';
import styles from './AccountNoticeCard.module.css';

interface AccountNoticeCardProps {
  text: string;
  isError?: boolean;
  yes?: string | undefined;
  no?: string;
  /**
   * Its result is returned to ActionButton, so a handler should return its promise.
   */
  onAnswer: (yes: boolean) => unknown;
}

/** Something on the account that waits for somebody's word. */
export function AccountNoticeCard({ text, isError, yes, no, onAnswer }: AccountNoticeCardProps) {
  return (
    <div className={styles.card} style={toneColors(isError ? 'hata' : 'bilgi')}>
      <p className={styles.text}>{text}</p>
      <div className={styles.answers}>
        {no && (
          <ActionButton color="inherit" onClick={() => onAnswer(false)}>
            {no}
          </ActionButton>
        )}
        {yes && (
          <ActionButton variant="contained" onClick={() => onAnswer(true)}>
            {yes}
          </ActionButton>
        )}
      </div>
    </div>
  );
}
