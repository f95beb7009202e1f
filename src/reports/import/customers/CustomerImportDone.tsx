/*
 * Tells how an import ended: what was added or completed, whether it was interrupted, and what has
 * to be entered by hand. The counts come from the progress, the debts and texts from what the page
 * kept beside it. Closing and undoing are left to the callbacks.
 */
import Button from '@mui/material/Button';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { formatLira } from '#/kit/text/money';
import { Problem } from '#/kit/views/Problem';
import {
  type CustomerImportProgress,
  interruptedImportMessage,
} from '#/reports/import/customers/writeCustomerImport';
import IconDone from '~icons/ic/round-check-circle';
import IconFailed from '~icons/ic/round-error-outline';
import IconUndo from '~icons/ic/round-undo';
import styles from './CustomerImportPage.module.css';

interface CustomerImportDoneProps {
  progress: CustomerImportProgress;
  /** The opening balances that were to be written. */
  debts: readonly number[];
  /** Who, or whose debt, has to be entered by hand. */
  leftOutTexts: readonly string[];
  /**
   * Holds back the undo button; closing doesn't depend on it.
   */
  busy: boolean;
  onClose: () => void;
  onUndo: () => void;
}

export function CustomerImportDone({
  progress,
  debts,
  leftOutTexts,
  busy,
  onClose,
  onUndo,
}: CustomerImportDoneProps) {
  // Decides the outcome shown: a text here brings the failure icon and takes away the sentence on
  // balances.
  const interruption = interruptedImportMessage(progress);
  // New cards only. Where an import has merely completed existing ones this is 0, and no undo is
  // offered.
  const added = progress.customerIds.length;
  // The sum of what was to be written, not of what arrived, so it is shown only without an
  // interruption. Debts of 500 and 250 give 750.
  const owed = debts.reduce((sum, debt) => sum + debt, 0);
  return (
    <PageWidthBox>
      <div className={styles.outcome}>
        {interruption ? (
          <IconFailed className={styles.failed} aria-hidden />
        ) : (
          <IconDone className={styles.done} aria-hidden />
        )}
        {added > 0 && <b>{added} müşteri eklendi.</b>}
        {progress.completed > 0 && (
          <b>{progress.completed} kayıtlı müşterinin eksik telefonu ya da adresi eklendi.</b>
        )}
        <Problem>{interruption}</Problem>
        {!interruption && debts.length > 0 && (
          <p>
            {debts.length} müşteriye açılış bakiyesi yazıldı (toplam {formatLira(owed)}). Alacaklar listesinde
            görünür.
          </p>
        )}
        {leftOutTexts.map((text) => (
          <p key={text}>{text}</p>
        ))}
        <Button variant="contained" fullWidth onClick={onClose}>
          Müşterilere dön
        </Button>
        {added > 0 && (
          <div>
            <Button startIcon={<IconUndo />} disabled={busy} onClick={onUndo}>
              Yanlış oldu, geri al
            </Button>
            <p className={styles.muted}>Bir hafta içinde bu ekrandan da geri alabilirsin.</p>
          </div>
        )}
      </div>
    </PageWidthBox>
  );
}
