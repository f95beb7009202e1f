import LinearProgress from '@mui/material/LinearProgress';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { type CustomerImportProgress, customersIn } from '#/reports/import/customers/writeCustomerImport';
import styles from './CustomerImportPage.module.css';

/** Without progress, an import is being taken back. */
export function CustomerImportRunning({ progress }: { progress?: CustomerImportProgress }) {
  const total = progress?.total ?? 0;
  const arrived = progress ? customersIn(progress) : 0;
  return (
    <PageWidthBox>
      <div className={styles.outcome} role="status">
        <LinearProgress
          className={styles.progress}
          variant={total > 0 ? 'determinate' : 'indeterminate'}
          value={total > 0 ? (100 * arrived) / total : undefined}
          aria-label="İlerleme"
        />
        <b>{total > 0 ? `Aktarılıyor: ${arrived} / ${total}` : 'Geri alınıyor…'}</b>
        <p className={styles.muted}>Bu ekrandan çıkma.</p>
      </div>
    </PageWidthBox>
  );
}
