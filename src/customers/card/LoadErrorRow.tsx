import Button from '@mui/material/Button';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './LoadErrorRow.module.css';

export function LoadErrorRow({ message, onRetry }: { message: string; onRetry: () => void }) {
  return (
    <div className={styles.row} role="alert">
      <IconNoticeRow icon={IconCloudOff} message={message} />
      <Button startIcon={<IconRefresh />} onClick={onRetry}>
        Yeniden dene
      </Button>
    </div>
  );
}
