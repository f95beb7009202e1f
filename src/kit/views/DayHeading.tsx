import Button from '@mui/material/Button';
import { isSameDay } from '#/kit/text/calendar';
import { StatusNote } from '#/kit/views/StatusNote';
import { dayHeadingLabel } from '#/kit/views/weekLabels';
import styles from './DayHeading.module.css';

interface DayHeadingProps {
  day: Date;
  /** Undefined while it isn't known. */
  count: number | undefined;
  /** What is counted: "randevu". */
  noun: string;
  onBackToToday: () => void;
  today: Date;
}

/** Above the list of the chosen day. */
export function DayHeading({ day, count, noun, onBackToToday, today }: DayHeadingProps) {
  return (
    <div className={styles.row}>
      <div className={styles.texts}>
        <h2 className={styles.label}>{dayHeadingLabel(day, today)}</h2>
        {count !== undefined && (
          <StatusNote tone="sonuk">
            {count} {noun}
          </StatusNote>
        )}
      </div>
      {!isSameDay(day, today) && <Button onClick={onBackToToday}>Bugüne dön</Button>}
    </div>
  );
}
