import Button from '@mui/material/Button';
import { useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { pickTechnicianForAppointment } from '#/jobs/dispatch/pickTechnician';
import { moveJobToToday } from '#/jobs/dispatch/planSteps';
import { takePlanStep } from '#/jobs/dispatch/takePlanStep';
import { jobWork } from '#/jobs/dispatch/technicianCandidates';
import { SeeAllButton } from '#/jobs/dispatch/views/SeeAllButton';
import { appointmentPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { relativeDayAndTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import { isOpenUrgentAppointment, overdueAppointmentLabel } from '#/model/appointmentState';
import { customerDisplayName, findCustomerById } from '#/model/customer';
import { teamTechnicians } from '#/model/rights';
import styles from './OverdueJobsCard.module.css';

interface OverdueJobsCardProps {
  jobs: readonly AppointmentRecord[];
  now: Date;
}

/** Work of earlier days that nobody has finished: it comes to today, or to somebody else. */
export function OverdueJobsCard({ jobs, now }: OverdueJobsCardProps) {
  const [showsAll, setShowsAll] = useState(false);
  if (jobs.length === 0) return null;
  const shown = showsAll ? jobs : jobs.slice(0, 5);
  return (
    <section className={styles.card}>
      <div className={styles.heading}>
        <h2 className={styles.title}>Önceki günlerden kalan</h2>
        <StatusNote tone="hata">{jobs.length}</StatusNote>
      </div>
      <p className={styles.hint}>Zamanı geçti, iş kapanmadı. Bugüne al ya da bir ustaya ver.</p>
      <ul className={styles.jobs}>
        {shown.map((job) => (
          <li key={job.id}>
            <OverdueJobRow job={job} now={now} />
          </li>
        ))}
      </ul>
      {shown.length < jobs.length && <SeeAllButton count={jobs.length} onClick={() => setShowsAll(true)} />}
    </section>
  );
}

function OverdueJobRow({ job, now }: { job: AppointmentRecord; now: Date }) {
  const session = useAppState();
  const business = useBusiness();
  const customer = findCustomerById(useLive(session.customers) ?? [], job.musteriId);
  const mark = overdueAppointmentLabel(job, true);
  const work = job.tur === 'kesif' ? 'Keşif' : jobWork(job);

  const moveToToday = () =>
    takePlanStep(
      session,
      job,
      moveJobToToday(job, { jobs: session.openAppointments.value ?? [], now: new Date() }),
    );
  return (
    <div className={styles.job}>
      <button
        type="button"
        className={styles.texts}
        onClick={() => pushScreen(appointmentPage, { appointmentId: job.id })}
      >
        <span className={styles.names}>
          <b>{customer ? customerDisplayName(customer) : job.musteriAd.trim() || 'Müşteri'}</b>
          {isOpenUrgentAppointment(job) && <StatusNote tone="hata">Acil</StatusNote>}
          <StatusNote tone={mark.tone}>{mark.text}</StatusNote>
        </span>
        <span className={styles.detail}>
          {joinNonBlankWithDot([relativeDayAndTime(job.zaman, now), work, job.atananAd])}
        </span>
      </button>
      <div className={styles.actions}>
        <Button variant="contained" color="secondary" onClick={moveToToday}>
          Bugüne al
        </Button>
        {teamTechnicians(business).length > 0 && (
          <Button
            variant="outlined"
            onClick={() => pickTechnicianForAppointment(session, job, { toToday: true })}
          >
            Ustaya ver
          </Button>
        )}
      </div>
    </div>
  );
}
