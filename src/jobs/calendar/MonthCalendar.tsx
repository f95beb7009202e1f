import Button from '@mui/material/Button';
import { monthGridRange } from '#/jobs/calendar/daySpans';
import { IconAction } from '#/kit/controls/IconAction';
import { pickDayToShow } from '#/kit/dialogs/pickDayToShow';
import { addDays, addMonths, clockOf, daysBetween, isSameDay, startOfDay } from '#/kit/text/calendar';
import { formatDate, formatMonthYear } from '#/kit/text/dates';
import { weekDayLabel } from '#/kit/views/weekLabels';
import IconPrevious from '~icons/ic/round-chevron-left';
import IconNext from '~icons/ic/round-chevron-right';
import styles from './MonthCalendar.module.css';

interface MonthCalendarProps {
  /** Its month is shown. */
  focusedDay: Date;
  /** Gets a midnight. */
  onSelect: (day: Date) => void;
  /** Days that have work. */
  markedDays: readonly Date[];
  today: Date;
}

/** The month of the chosen day, in weeks from Monday on. */
export function MonthCalendar({ focusedDay, onSelect, markedDays, today }: MonthCalendarProps) {
  const marked = new Set(markedDays.map((day) => startOfDay(day).getTime()));
  const { start, end } = monthGridRange(focusedDay);
  const days = Array.from({ length: daysBetween(end, start) }, (_, index) => addDays(start, index));
  const { month } = clockOf(focusedDay);
  const showMonth = (step: number) => onSelect(startOfDay(addMonths(focusedDay, step)));

  async function goToDate() {
    const day = await pickDayToShow(focusedDay, today);
    if (day) onSelect(day);
  }

  return (
    <section className={styles.card} aria-label={formatMonthYear(focusedDay)}>
      <div className={styles.header}>
        <IconAction icon={IconPrevious} label="Önceki ay" onClick={() => showMonth(-1)} />
        <b className={styles.month}>{formatMonthYear(focusedDay)}</b>
        <IconAction icon={IconNext} label="Sonraki ay" onClick={() => showMonth(1)} />
        <Button className={styles.goToDate} onClick={goToDate}>
          Tarihe git
        </Button>
      </div>
      <div className={styles.days}>
        {days.slice(0, 7).map((day) => (
          <span key={day.getTime()} className={styles.weekday} aria-hidden>
            {formatDate(day, 'EEE')}
          </span>
        ))}
        {days.map((day) => (
          <CalendarDayCell
            key={day.getTime()}
            day={day}
            selected={isSameDay(day, focusedDay)}
            isToday={isSameDay(day, today)}
            marked={marked.has(day.getTime())}
            outsideMonth={clockOf(day).month !== month}
            onTap={() => onSelect(day)}
          />
        ))}
      </div>
    </section>
  );
}

interface CalendarDayCellProps {
  day: Date;
  selected: boolean;
  isToday: boolean;
  marked: boolean;
  outsideMonth: boolean;
  onTap: () => void;
}

function CalendarDayCell({ day, selected, isToday, marked, outsideMonth, onTap }: CalendarDayCellProps) {
  const look = [styles.day, isToday && styles.today, outsideMonth && styles.outside];
  return (
    <button
      type="button"
      className={look.filter(Boolean).join(' ')}
      aria-label={weekDayLabel(day, { isToday, hasWork: marked })}
      aria-pressed={selected}
      onClick={onTap}
    >
      {clockOf(day).day}
      <span className={marked ? styles.dot : styles.noDot} />
    </button>
  );
}
