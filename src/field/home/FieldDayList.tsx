import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { FieldJobCard } from '#/field/home/FieldJobCard';
import type { FieldDays } from '#/field/home/fieldDays';
import { currentJobLabel } from '#/field/home/fieldJobTexts';
import { OverdueJobs } from '#/field/home/OverdueJobs';
import { formatDayRelative } from '#/kit/text/dates';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import { isUnderway } from '#/model/appointmentState';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import styles from './FieldDayList.module.css';

export function FieldDayList({ plan, now }: { plan: FieldDays; now: Date }) {
  const requests = requestsByJob(useLive(useAppState().ownMaterialRequests));
  const underway = plan.days.flatMap(({ jobs }) => jobs.filter(isUnderway));
  return (
    <>
      {plan.overdue.length > 0 && <OverdueJobs jobs={plan.overdue} />}
      {plan.days.map(({ day, jobs }) => (
        <section key={day.getTime()} className={styles.day}>
          <div className={styles.heading}>
            <h2>{formatDayRelative(day, now)}</h2>
            <StatusNote tone="sonuk">{jobs.length} iş</StatusNote>
          </div>
          <div className={styles.jobs}>
            {jobs.map((job) => (
              <div key={job.id}>
                {job === plan.current && <div className={styles.label}>{currentJobLabel(job, now)}</div>}
                <FieldJobCard
                  job={job}
                  requests={requests.get(job.id) ?? none}
                  isCurrent={job === plan.current}
                  otherJob={underway.find((other) => other !== job)}
                />
              </div>
            ))}
          </div>
        </section>
      ))}
    </>
  );
}

const none: MaterialRequestRecord[] = [];

function requestsByJob(requests: readonly MaterialRequestRecord[]) {
  const found = new Map<AppointmentRecord['id'], MaterialRequestRecord[]>();
  for (const request of requests) {
    found.set(request.randevuId, [...(found.get(request.randevuId) ?? []), request]);
  }
  return found;
}
