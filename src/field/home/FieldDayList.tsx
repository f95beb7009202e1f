/*
 * Lays out the technician's plan: overdue jobs on top, then a section for each day with its cards
 * in one or two columns. The plan comes ready made from the caller; the material requests are read
 * live here and sorted to their jobs. When another job becomes the one underway, the page scrolls
 * back up to its card if that has gone out of sight above.
 */
import { useEffect, useRef } from 'react';
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { FieldJobCard } from '#/field/home/FieldJobCard';
import type { FieldDays } from '#/field/home/fieldDays';
import { currentJobLabel } from '#/field/home/fieldJobTexts';
import { OverdueJobs } from '#/field/home/OverdueJobs';
import { formatDayRelative, formatTimeOfDay } from '#/kit/text/dates';
import { useWidth } from '#/kit/useWidth';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import { isUnderway } from '#/model/appointmentState';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import styles from './FieldDayList.module.css';

/** From this width on, the cards stand in two columns. */
const leastForTwo = 860;

export function FieldDayList({ plan, now }: { plan: FieldDays; now: Date }) {
  const list = useRef<HTMLDivElement>(null);
  // The list's own width decides: 859 gives one column, 860 gives two.
  const isWide = useWidth(list) >= leastForTwo;
  const requests = requestsByJob(useLive(useAppState().ownMaterialRequests));
  const current = useRef<HTMLDivElement>(null);
  // The id rather than the job, so that a fresh copy of the same record doesn't set off the effect
  // below again.
  const startedJob = plan.current && isUnderway(plan.current) ? plan.current.id : undefined;
  useEffect(() => {
    // He set out for a job further down: its card now stands on top.
    const card = startedJob && current.current;
    // A negative top means the card starts above the visible area. One that is in view or further
    // down is left where it is, so the page doesn't jump without need.
    if (card && card.getBoundingClientRect().top < 0) card.scrollIntoView();
  }, [startedJob]);
  // The current job is found by identity, so plan.current must be the very object that stands in
  // plan.days; an equal copy would get neither label nor ref. Five jobs in two columns put indexes
  // 0, 2 and 4 on the left, 1 and 3 on the right.
  return (
    <div ref={list}>
      {plan.overdue.length > 0 && <OverdueJobs jobs={plan.overdue} />}
      {plan.days.map(({ day, jobs }) => (
        <section key={day.getTime()} className={styles.day}>
          <div className={styles.heading}>
            <h2>{formatDayRelative(day, now)}</h2>
            <StatusNote tone="sonuk">{jobs.length} iş</StatusNote>
          </div>
          <div className={styles.columns}>
            {inColumns(jobs, isWide ? 2 : 1).map((column, place) => (
              <div key={place} className={styles.column}>
                {column.map((job) => (
                  <div key={job.id} ref={job === plan.current ? current : undefined} className={styles.job}>
                    {job === plan.current && <div className={styles.label}>{currentJobLabel(job, now)}</div>}
                    <FieldJobCard
                      job={job}
                      time={formatTimeOfDay(job.zaman, day)}
                      requests={requests.get(job.id) ?? none}
                      isCurrent={job === plan.current}
                    />
                  </div>
                ))}
              </div>
            ))}
          </div>
        </section>
      ))}
    </div>
  );
}

/** In turn, so that what comes first stands on top. Each column is as long as its own cards. */
const inColumns = <T,>(items: readonly T[], count: number) =>
  Array.from({ length: count }, (_, column) => items.filter((_, index) => index % count === column));

/**
 * One shared array for jobs without requests: a new [] at each render would look like a changed
 * prop to the memoized card.
 */
const none: MaterialRequestRecord[] = [];

function requestsByJob(requests: readonly MaterialRequestRecord[]) {
  const found = new Map<AppointmentRecord['id'], MaterialRequestRecord[]>();
  for (const request of requests) {
    // Adds at the end, so each job's requests keep the order in which they came in.
    found.set(request.randevuId, [...(found.get(request.randevuId) ?? []), request]);
  }
  return found;
}
