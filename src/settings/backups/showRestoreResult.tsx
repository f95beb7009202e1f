import { showNoticeDialog } from '#/kit/dialogs/showNoticeDialog';
import { type RestoreResult, restoreResultLines } from '#/settings/backups/restoreResult';
import styles from './showRestoreResult.module.css';

export const showRestoreResult = (result: RestoreResult): Promise<void> =>
  showNoticeDialog({
    title: 'Geri yüklendi',
    text: (
      <>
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
      </>
    ),
  });
