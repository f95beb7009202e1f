/*
 * Lists today's visits and, if there are some, tomorrow's, from the day that the page has already
 * computed. Today's card stays even when empty and then offers to make a new visit, while
 * tomorrow's disappears.
 */
import Button from '@mui/material/Button';

import type { DayOverview } from '#/app/today/day';
import { ListCard } from '#/app/today/ListCard';
import { useNewVisit } from '#/app/today/useNewVisit';
import { VisitRow } from '#/app/today/VisitRow';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import IconEvent from '~icons/ic/outline-event-available';
import styles from './DayVisits.module.css';

/** Today's appointments with all that is needed on the way, and a look at tomorrow. */
export function DayVisits({ day, now }: { day: DayOverview; now: Date }) {
  const newVisit = useNewVisit();
  // With no visits the count is 0, for which ListCard leaves out its badge. Tomorrow's number
  // stands in the title instead, and its rows go without isToday, which keeps the address line and
  // the call and directions buttons off them.
  return (
    <>
      <ListCard title="Bugünün işleri" count={day.today.length} tone="bilgi">
        {day.today.map((visit) => (
          <VisitRow key={visit.id} visit={visit} now={now} isToday />
        ))}
        {day.today.length === 0 && (
          <div className={styles.nothing}>
            <IconNoticeRow icon={IconEvent} message="Bugün randevu yok." />
            <Button onClick={newVisit.start}>{newVisit.label}</Button>
          </div>
        )}
      </ListCard>
      {day.tomorrow.length > 0 && (
        <ListCard title={`Yarın · ${day.tomorrow.length}`}>
          {day.tomorrow.map((visit) => (
            <VisitRow key={visit.id} visit={visit} now={now} />
          ))}
        </ListCard>
      )}
    </>
  );
}
