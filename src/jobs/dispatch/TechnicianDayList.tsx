import { useRef } from 'react';
import { useAppState } from '#/account/appState';
import type { DailyPlan } from '#/jobs/dispatch/dailyPlan';
import { findDayOverlaps, overlappingJobIds } from '#/jobs/dispatch/dayOverlaps';
import { DraggableJobRow } from '#/jobs/dispatch/drag/DraggableJobRow';
import { useDropPlace } from '#/jobs/dispatch/drag/dropPlaces';
import { jobProgress } from '#/jobs/dispatch/jobProgress';
import { giveJob } from '#/jobs/dispatch/planSteps';
import { takePlanStep } from '#/jobs/dispatch/takePlanStep';
import { timeWithLocative } from '#/jobs/dispatch/timeWithLocative';
import panel from '#/jobs/dispatch/views/panel.module.css';
import { appointmentPage } from '#/jobs/pages';
import { TechnicianAvatar } from '#/jobs/views/TechnicianAvatar';
import { isWorkOf, type TechnicianOfDay } from '#/jobs/workOfDay';
import { Card } from '#/kit/frames/Card';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatTimeHm } from '#/kit/text/dates';
import { formatDurationMinutes } from '#/kit/text/durations';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { StatusNote } from '#/kit/views/StatusNote';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import { isOpenUrgentAppointment } from '#/model/appointmentState';
import styles from './TechnicianDayList.module.css';

/** Today of each technician, on a phone. */
export function TechnicianDayList({ plan, now }: { plan: DailyPlan; now: Date }) {
  if (plan.technicians.length === 0) {
    return (
      <Card>
        <p className={panel.muted}>Ekipte usta yok. Ustalar eklenince günleri burada görünür.</p>
      </Card>
    );
  }
  return (
    <div className={styles.days}>
      {plan.technicians.map((technician) => (
        <TechnicianDayCard
          key={technician.uid}
          technician={technician}
          jobs={plan.today.filter((one) => isWorkOf(technician, one))}
          now={now}
        />
      ))}
    </div>
  );
}

interface TechnicianDayCardProps {
  technician: TechnicianOfDay;
  jobs: readonly AppointmentRecord[];
  now: Date;
}

/** A job that is dropped here becomes his, at its own hour. */
function TechnicianDayCard({ technician, jobs, now }: TechnicianDayCardProps) {
  const { uid, ad: name, durdu: hasLeft } = technician;
  const session = useAppState();
  const card = useRef<HTMLElement>(null);
  const isHovered = useDropPlace(card, {
    accepts: (job) => !hasLeft && job.atananUid !== uid,
    drop(job) {
      takePlanStep(session, job, giveJob(job, { uid, name }, session.openAppointments.value ?? []));
      return true;
    },
  });
  const overlaps = findDayOverlaps(jobs);
  const overlapping = overlappingJobIds(overlaps);
  const done = jobs.filter((one) => one.durum === 'tamam').length;
  return (
    <section ref={card} className={isHovered ? styles.hovered : styles.card}>
      <div className={styles.heading}>
        <TechnicianAvatar name={name} />
        <div className={styles.who}>
          <h2>{name || 'Usta'}</h2>
          <span className={panel.muted}>
            {jobs.length} iş · {done} bitti
          </span>
        </div>
        {overlaps.size > 0 && <StatusNote tone="hata">Çakışma</StatusNote>}
      </div>
      {jobs.length === 0 && <p className={panel.muted}>Bugün işi yok; iş verilebilir.</p>}
      <ul className={panel.list} hidden={jobs.length === 0}>
        {jobs.map((job) => {
          const earlier = overlaps.get(job.id);
          return (
            <li key={job.id}>
              <DraggableJobRow job={job} now={now}>
                <DayJobRow job={job} overlaps={overlapping.has(job.id)} now={now} />
              </DraggableJobRow>
              {earlier && (
                <p className={styles.overlap}>
                  {timeWithLocative(job.zaman)}ki iş, {timeWithLocative(earlier.zaman)}ki işin süresine
                  biniyor.
                </p>
              )}
            </li>
          );
        })}
      </ul>
    </section>
  );
}

function DayJobRow({ job, overlaps, now }: { job: AppointmentRecord; overlaps: boolean; now: Date }) {
  const progress = jobProgress(job, now);
  const detail = joinNonBlankWithDot([
    job.tur === 'kesif' ? 'Keşif' : '',
    appointmentWork(job),
    job.sure > 0 ? formatDurationMinutes(job.sure) : '',
  ]);
  return (
    <button
      type="button"
      className={overlaps ? styles.overlappingJob : styles.job}
      onClick={() => pushScreen(appointmentPage, { appointmentId: job.id })}
    >
      <b className={styles.time}>{formatTimeHm(job.zaman)}</b>
      <span className={styles.texts}>
        <b>
          <UrgentTitle urgent={isOpenUrgentAppointment(job)}>{job.musteriAd || 'Müşteri'}</UrgentTitle>
        </b>
        {detail && <small>{detail}</small>}
        {overlaps && <span className={styles.spoken}>Saat çakışıyor</span>}
      </span>
      <StatusNote tone={progress.tone}>{progress.text}</StatusNote>
    </button>
  );
}
