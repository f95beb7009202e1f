import Button from '@mui/material/Button';
import { StatusNote } from '#/kit/views/StatusNote';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import type { AppointmentMark } from '#/model/appointmentMarks';
import IconPerson from '~icons/ic/outline-person';
import styles from './ScheduleRow.module.css';

interface ScheduleRowProps {
  timeText: string;
  title: string;
  detail?: string;
  urgent?: boolean;
  /** Who goes. */
  person?: string;
  extraLine?: string;
  badge?: AppointmentMark | null;
  /** Cancelled. */
  dimmed?: boolean;
  onTap: () => void;
  onCall?: (() => void) | undefined;
  onDirections?: (() => void) | undefined;
  onUndo?: (() => void) | undefined;
}

/** One line of a day's schedule. */
export function ScheduleRow(row: ScheduleRowProps) {
  const { person, detail, badge, dimmed = false, onCall, onDirections, onUndo } = row;
  const look = [styles.row, dimmed && styles.dimmed, onUndo && styles.withUndo];
  return (
    <div className={look.filter(Boolean).join(' ')}>
      <span className={styles.time}>{row.timeText}</span>
      <button type="button" className={styles.title} onClick={row.onTap}>
        <UrgentTitle urgent={row.urgent === true && !dimmed}>{row.title}</UrgentTitle>
      </button>
      {badge && (
        <span className={styles.badge}>
          <StatusNote tone={badge.tone}>{badge.text}</StatusNote>
        </span>
      )}
      {(person || detail) && (
        <span className={styles.detail}>
          {person && (
            <>
              <IconPerson aria-hidden /> {person}
            </>
          )}
          {person && detail && ' · '}
          {detail}
        </span>
      )}
      {row.extraLine && <span className={styles.detail}>{row.extraLine}</span>}
      {(onCall || onDirections) && (
        <span className={styles.actions}>
          {onCall && (
            <Button aria-label={`Ara: ${row.title}`} onClick={onCall}>
              Ara
            </Button>
          )}
          {onDirections && (
            <Button aria-label={`Yol tarifi: ${row.title}`} onClick={onDirections}>
              Yol tarifi
            </Button>
          )}
        </span>
      )}
      {onUndo && (
        <Button className={styles.undo} onClick={onUndo}>
          Geri al
        </Button>
      )}
    </div>
  );
}
