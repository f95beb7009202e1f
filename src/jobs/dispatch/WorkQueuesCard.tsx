import type { ReactNode } from 'react';
import { useAppState, useRights } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { FinalCheckRow } from '#/jobs/dispatch/views/FinalCheckRow';
import { JobActionRow } from '#/jobs/dispatch/views/JobActionRow';
import styles from '#/jobs/dispatch/views/panel.module.css';
import { SeeAllButton } from '#/jobs/dispatch/views/SeeAllButton';
import { type WorkStage, workStagePage } from '#/jobs/pages';
import { planAfterSurvey } from '#/jobs/planWork';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDayMonth } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { customerDisplayName, findCustomerById } from '#/model/customer';

/** What the field has done and the office has to take further. */
export function WorkQueuesCard() {
  const session = useAppState();
  const { approvesJobs } = useRights();
  const customers = useLive(session.customers) ?? [];
  const surveys = useLive(session.surveysAwaitingJob);
  const checks = useLive(session.jobsAwaitingCheck);
  return (
    <Card>
      <WorkQueue
        title="Keşfi yapıldı, iş bekliyor"
        nothing="Bekleyen keşif yok."
        jobs={surveys}
        stage="planlama"
      >
        {(survey) => {
          const customer = findCustomerById(customers, survey.musteriId);
          return (
            customer && (
              <JobActionRow
                title={customerDisplayName(customer)}
                detail={joinNonBlankWithDot([
                  `Keşif ${formatDayMonth(survey.zaman)}`,
                  survey.atananAd,
                  survey.kesifNotu,
                ])}
                actionLabel="İş randevusu"
                onAction={() => planAfterSurvey(session, survey)}
              />
            )
          );
        }}
      </WorkQueue>
      {approvesJobs && (
        <WorkQueue title="Son kontrol" nothing="Kontrol bekleyen iş yok." jobs={checks} stage="kontrol">
          {(job) => <FinalCheckRow job={job} />}
        </WorkQueue>
      )}
    </Card>
  );
}

interface WorkQueueProps {
  title: string;
  nothing: string;
  jobs: readonly AppointmentRecord[];
  /** Where all of them stand. */
  stage: WorkStage;
  children: (job: AppointmentRecord) => ReactNode;
}

function WorkQueue({ title, nothing, jobs, stage, children }: WorkQueueProps) {
  return (
    <section className={styles.queue}>
      <DashboardSectionTitle title={title} count={String(jobs.length)} />
      {jobs.length === 0 && <p className={styles.muted}>{nothing}</p>}
      <ul className={styles.list}>
        {jobs.slice(0, 4).map((job) => (
          <li key={job.id}>{children(job)}</li>
        ))}
      </ul>
      {jobs.length > 4 && (
        <SeeAllButton count={jobs.length} onClick={() => pushScreen(workStagePage, { stage })} />
      )}
    </section>
  );
}
