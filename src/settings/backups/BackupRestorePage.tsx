import Button from '@mui/material/Button';
import LinearProgress from '@mui/material/LinearProgress';
import { useReducer, useState } from 'react';
import { from } from 'rxjs';
import { describeServerError } from '#/data/errorTexts';
import { useWatch } from '#/data/useWatch';
import { IconAction } from '#/kit/controls/IconAction';
import { useBusy } from '#/kit/controls/useBusy';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { usePage } from '#/kit/pages/usePage';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { RetryView } from '#/kit/views/RetryView';
import { saveFileToDevice } from '#/platform/saveFileToDevice';
import { BackupCard } from '#/settings/backups/BackupCard';
import {
  downloadBackupJson,
  listBackups,
  restoreBackup,
  takeBackupNow,
} from '#/settings/backups/backupCalls';
import type { BackupEntry } from '#/settings/backups/backupEntry';
import { backupFileName } from '#/settings/backups/backupTexts';
import { confirmRestore } from '#/settings/backups/confirmRestore';
import { showRestoreResult } from '#/settings/backups/showRestoreResult';
import type { BackupRestoreProps } from '#/settings/pages';
import IconBackup from '~icons/ic/outline-backup';
import IconError from '~icons/ic/outline-error-outline';
import styles from './BackupRestorePage.module.css';

/** The backups of one account, for whoever runs Ortafel: taken, downloaded, put back. */
export function BackupRestorePage({ uid, title, userName, ...start }: BackupRestoreProps) {
  const { isOpen } = usePage();
  const isWide = useIsWideLayout();
  const [isDeleted, setDeleted] = useState(start.isDeleted === true);
  const [running, setRunning] = useState('');
  const [busy, runOnce] = useBusy();
  const [asked, reload] = useReducer((count: number) => count + 1, 0);
  const { value: backups, error } = useWatch(() => from(listBackups(uid)), [uid, asked]);

  const runBackupTask = (text: string, task: () => Promise<void>) =>
    runOnce(async () => {
      setRunning(text);
      try {
        await task();
      } catch (failure) {
        showSnackMessage(describeServerError(failure));
      }
    });

  const takeNow = () =>
    runBackupTask('Yedek alınıyor…', async () => {
      await takeBackupNow(uid);
      showSnackMessage('Yedek alındı.');
      reload();
    });

  const download = (backup: BackupEntry) =>
    runBackupTask('Yedek hazırlanıyor…', async () => {
      const bytes = new TextEncoder().encode(await downloadBackupJson(backup));
      const place = await saveFileToDevice(bytes, backupFileName(backup, userName), 'application/json');
      if (place) showSnackMessage('Yedek kaydedildi.');
    });

  async function restore(backup: BackupEntry, whole: boolean) {
    if (!(await confirmRestore(backup, { whole, isDeleted, title, userName })) || !isOpen()) return;
    await runBackupTask('Geri yükleniyor…', async () => {
      const result = await restoreBackup(backup, whole);
      if (!isOpen()) return;
      setDeleted(false);
      reload();
      void showRestoreResult(result);
    });
  }

  return (
    <>
      <TopBar
        title={title}
        pageWidth="760px"
        actions={
          !isDeleted &&
          (isWide ? (
            <Button color="inherit" startIcon={<IconBackup />} disabled={busy} onClick={takeNow}>
              Şimdi yedekle
            </Button>
          ) : (
            // The account's name needs the room: nobody should turn back the wrong one.
            <IconAction label="Şimdi yedekle" icon={IconBackup} disabled={busy} onClick={takeNow} />
          ))
        }
      />
      {busy && (
        <div role="status">
          <LinearProgress aria-hidden />
          <p className={styles.running}>{running}</p>
        </div>
      )}
      {error ? (
        <RetryView icon={IconError} message={describeServerError(error)} onRetry={reload} />
      ) : !backups ? (
        <LoadingView />
      ) : backups.length === 0 ? (
        <EmptyState icon={IconBackup} message="Bu hesabın yedeği yok." />
      ) : (
        <PageWidthBox maxWidth={760}>
          <PageColumn gap={10}>
            <p className={styles.about}>
              {isDeleted
                ? 'Hesap silinmiş. Bir yedeği seçip "Hesabı geri getir" dersen hesap, çalışanları ve kayıtları geri gelir.'
                : '"Eksikleri geri getir" yalnız silinen kayıtları geri koyar. "Bu yedeğe döndür" hesabı o güne çevirir.'}
            </p>
            {backups.map((backup) => (
              <BackupCard
                key={backup.yol}
                backup={backup}
                isDeleted={isDeleted}
                disabled={busy}
                onDownload={() => download(backup)}
                onRestore={(whole) => restore(backup, whole)}
              />
            ))}
          </PageColumn>
        </PageWidthBox>
      )}
    </>
  );
}
