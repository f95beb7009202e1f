import Button from '@mui/material/Button';
import { EmptyState } from '#/kit/views/EmptyState';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './ReadErrorView.module.css';

/** Instead of a page whose data couldn't be read. The title says what: "Kasa açılamadı". */
export function ReadErrorView({ title, onRetry }: { title: string; onRetry: () => void }) {
  return (
    <div className={styles.page} role="alert">
      <EmptyState
        icon={IconCloudOff}
        title={title}
        message="İnternet bağlantını kontrol edip yeniden dene; düzelmezse destek hattına yaz."
        action={
          <Button variant="contained" startIcon={<IconRefresh />} onClick={onRetry}>
            Yeniden dene
          </Button>
        }
      />
    </div>
  );
}
