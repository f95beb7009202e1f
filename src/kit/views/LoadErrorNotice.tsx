import Button from '@mui/material/Button';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import styles from './LoadErrorNotice.module.css';

interface LoadErrorNoticeProps {
  /** The names of the lists that failed, when known. */
  what?: string;
  onReload: () => void;
}

/** One line above figures of which some are missing. */
export function LoadErrorNotice({ what = '', onReload }: LoadErrorNoticeProps) {
  const missing = what.trim();
  return (
    <div className={styles.notice} role="alert">
      <IconCloudOff className={styles.icon} aria-hidden />
      <span className={styles.text}>
        {missing ? `Bazı bilgiler yüklenemedi: ${missing} okunamadı.` : 'Bazı bilgiler yüklenemedi.'}
      </span>
      <Button variant="contained" className={styles.reload} onClick={onReload}>
        Yenile
      </Button>
    </div>
  );
}
