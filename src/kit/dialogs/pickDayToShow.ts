import { pickDate } from '#/kit/dialogs/pickDate';
import { addMonths, startOfDay } from '#/kit/text/calendar';

/** "Tarihe git" of a calendar: two years back and ahead. A day beyond them opens on today. */
export function pickDayToShow(shownDay: Date, today: Date): Promise<Date | undefined> {
  const first = startOfDay(addMonths(today, -24));
  const last = startOfDay(addMonths(today, 24));
  const isWithin = shownDay >= first && startOfDay(shownDay) <= last;
  return pickDate({
    first,
    last,
    initial: isWithin ? shownDay : today,
    helpText: 'Tarihe git',
    cancelText: 'Vazgeç',
    confirmText: 'Git',
  });
}
