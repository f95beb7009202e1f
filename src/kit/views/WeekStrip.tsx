import Button from '@mui/material/Button';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { pickDayToShow } from '#/kit/dialogs/pickDayToShow';
import { addDays, clockOf, isSameDay, startOfDay } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import type { Icon } from '#/kit/views/icon';
import { weekDayLabel, weekDaysOf, weekRangeLabel } from '#/kit/views/weekLabels';
import IconPrevious from '~icons/ic/round-chevron-left';
import IconNext from '~icons/ic/round-chevron-right';
import styles from './WeekStrip.module.css';

interface WeekStripProps {
  selectedDay: Date;
  /** Gets a midnight. */
  onChanged: (day: Date) => void;
  /** Days that have work. */
  busyDays: readonly Date[];
  today?: Date;
  /** For a place inside the dark page header. */
  onDark?: boolean;
  /** Without the week's dates and "Tarihe git". */
  compact?: boolean;
}

/** The seven days around the chosen one, above a list of one day's work. */
export function WeekStrip(strip: WeekStripProps) {
  const { selectedDay, onChanged, today = new Date(), compact } = strip;
  const busy = new Set(strip.busyDays.map((day) => startOfDay(day).getTime()));

  const previous = (
    <WeekArrow icon={IconPrevious} label="Önceki hafta" onClick={() => onChanged(addDays(selectedDay, -7))} />
  );
  const next = (
    <WeekArrow icon={IconNext} label="Sonraki hafta" onClick={() => onChanged(addDays(selectedDay, 7))} />
  );
  const days = (
    <div className={styles.days}>
      {weekDaysOf(selectedDay).map((day) => (
        <WeekStripDay
          key={day.getTime()}
          date={day}
          selected={isSameDay(day, selectedDay)}
          isToday={isSameDay(day, today)}
          hasWork={busy.has(day.getTime())}
          onTap={() => onChanged(day)}
        />
      ))}
    </div>
  );

  async function goToDate() {
    const day = await pickDayToShow(selectedDay, today);
    if (day) onChanged(day);
  }

  const look = strip.onDark ? styles.dark : styles.light;
  if (compact) {
    return (
      <div className={`${look} ${styles.row}`}>
        {previous}
        {days}
        {next}
      </div>
    );
  }
  return (
    <div className={look}>
      <div className={styles.row}>
        {previous}
        <span className={styles.range}>{weekRangeLabel(selectedDay)}</span>
        {next}
        <Button className={styles.goToDate} onClick={goToDate}>
          Tarihe git
        </Button>
      </div>
      {days}
    </div>
  );
}

function WeekArrow({ icon: Picture, label, onClick }: { icon: Icon; label: string; onClick: () => void }) {
  return (
    <Tooltip title={label}>
      <IconButton className={styles.arrow} color="inherit" onClick={onClick}>
        <Picture />
      </IconButton>
    </Tooltip>
  );
}

interface WeekStripDayProps {
  date: Date;
  selected: boolean;
  isToday: boolean;
  hasWork: boolean;
  onTap: () => void;
}

function WeekStripDay({ date, selected, isToday, hasWork, onTap }: WeekStripDayProps) {
  return (
    <button
      type="button"
      className={isToday ? styles.today : styles.day}
      aria-label={weekDayLabel(date, { isToday, hasWork })}
      aria-pressed={selected}
      onClick={onTap}
    >
      <span className={styles.weekday}>{formatDate(date, 'EEE')}</span>
      <b className={styles.number}>{clockOf(date).day}</b>
      <span className={hasWork ? styles.dot : styles.noDot} />
    </button>
  );
}
