import Button from '@mui/material/Button';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import styles from './JobActionRow.module.css';

interface JobActionRowProps {
  title: string;
  detail: string;
  urgent?: boolean;
  /** Where a tap on the texts leads. */
  onOpen?: () => void;
  /** The one thing to do with it. */
  actionLabel: string;
  onAction: () => void;
}

/** Work that waits for somebody in the office. */
export function JobActionRow(row: JobActionRowProps) {
  const { title, detail, urgent = false, onOpen, actionLabel, onAction } = row;
  const texts = (
    <>
      <b className={styles.title}>
        <UrgentTitle urgent={urgent} maxLines={2}>
          {title}
        </UrgentTitle>
      </b>
      {detail && <span className={styles.detail}>{detail}</span>}
    </>
  );
  return (
    <div className={styles.row}>
      {onOpen ? (
        <button type="button" className={styles.texts} onClick={onOpen}>
          {texts}
        </button>
      ) : (
        <div className={styles.texts}>{texts}</div>
      )}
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
