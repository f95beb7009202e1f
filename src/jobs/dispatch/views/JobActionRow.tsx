import Button from '@mui/material/Button';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import styles from './JobActionRow.module.css';

interface JobActionRowProps {
  title: string;
  detail: string;
  urgent?: boolean;
  /** The one thing to do with it. */
  actionLabel: string;
  onAction: () => void;
}

/** Work that waits for somebody in the office. */
export function JobActionRow({ title, detail, urgent = false, actionLabel, onAction }: JobActionRowProps) {
  return (
    <div className={styles.row}>
      <div className={styles.texts}>
        <b className={styles.title}>
          <UrgentTitle urgent={urgent} maxLines={2}>
            {title}
          </UrgentTitle>
        </b>
        {detail && <span className={styles.detail}>{detail}</span>}
      </div>
      <Button
        variant="contained"
        color="secondary"
        className={styles.action}
        aria-label={`${actionLabel}: ${title}`}
        onClick={onAction}
      >
        {actionLabel}
      </Button>
    </div>
  );
}
