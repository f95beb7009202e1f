import Button from '@mui/material/Button';
import { useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { pickTechnicianForAppointment } from '#/jobs/dispatch/pickTechnician';
import { moveAppointmentToToday } from '#/jobs/dispatch/planSteps';
import { takePlanStep } from '#/jobs/dispatch/takePlanStep';
import { OverdueCard } from '#/jobs/dispatch/views/OverdueCard';
import { OverdueJobTexts } from '#/jobs/dispatch/views/OverdueJobTexts';
import { appointmentPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import { workingTechnicians } from '#/model/rights';
import { technicianWhoLeft } from '#/model/technicianWhoLeft';
import styles from './OverdueJobsCard.module.css';

interface OverdueJobsCardProps {
  jobs: readonly AppointmentRecord[];
  now: Date;
}

/** Work of earlier days that nobody has finished: it comes to today, or to somebody else. */
export function OverdueJobsCard({ jobs, now }: OverdueJobsCardProps) {
  const [showsAll, setShowsAll] = useState(false);
  return (
    <OverdueCard
      title="Önceki günlerden kalan"
      hint="Zamanı geçti, iş kapanmadı. Bugüne al ya da bir ustaya ver."
      jobs={jobs}
      onSeeAll={showsAll ? undefined : () => setShowsAll(true)}
    >
      {(job) => <OverdueJobRow job={job} now={now} />}
    </OverdueCard>
  );
}

function OverdueJobRow({ job, now }: { job: AppointmentRecord; now: Date }) {
  const session = useAppState();
  const business = useBusiness();
  const whoLeft = technicianWhoLeft(job, { business });
  const moveToToday = () =>
    takePlanStep(
      session,
      job,
      moveAppointmentToToday(job, { jobs: session.openAppointments.value ?? [], now: new Date() }),
    );
  return (
    <div className={styles.job}>
      <OverdueJobTexts
        job={job}
        now={now}
        hasTeam
        more={whoLeft ? `${whoLeft} artık ekipte değil` : job.atananAd}
        onTap={() => pushScreen(appointmentPage, { appointmentId: job.id })}
      />
      <div className={styles.actions}>
        <Button variant="contained" color="secondary" onClick={moveToToday}>
          Bugüne al
        </Button>
        {workingTechnicians(business).length > 0 && (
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
