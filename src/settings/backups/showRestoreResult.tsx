import Button from '@mui/material/Button';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { type RestoreResult, restoreResultLines } from '#/settings/backups/restoreResult';
import styles from './showRestoreResult.module.css';

export const showRestoreResult = (result: RestoreResult): Promise<void> =>
  openDialog(RestoreResultDialog, { result });

function RestoreResultDialog({ result, close }: { result: RestoreResult; close: () => void }) {
  return (
    <DialogFrame
      title="Geri yüklendi"
      actions={
        <Button variant="contained" onClick={() => close()}>
          Tamam
        </Button>
      }
    >
      {restoreResultLines(result).map((line) => (
        <p key={line} className={styles.line}>
          {line}
        </p>
      ))}
      {result.uyarilar.map((warning) => (
        <p key={warning} className={styles.warning}>
          {warning}
        </p>
      ))}
    </DialogFrame>
  );
}
