import Button from '@mui/material/Button';
import { useBusiness } from '#/account/appState';
import type { TeamDay } from '#/app/dashboard/dashboardWork';
import { todayJobState } from '#/app/dashboard/dayTexts';
import { appointmentPage, dailyPlanPage } from '#/jobs/pages';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatTimeHm } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { StatusNote } from '#/kit/views/StatusNote';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import { whoGoes } from '#/model/technicianWhoLeft';
import styles from './TodayJobsBlock.module.css';

interface TodayJobsBlockProps {
  day: TeamDay;
  isLoading: boolean;
  now: Date;
}

const openPlan = () => pushScreen(dailyPlanPage);

/** "Bugünün işleri": what is still to be done comes first. */
export function TodayJobsBlock({ day: { today, isUnassigned }, isLoading, now }: TodayJobsBlockProps) {
  const isDone = (job: AppointmentRecord) => job.durum === 'tamam';
  const jobs = [...today.filter((job) => !isDone(job)), ...today.filter(isDone)];
  const hidden = jobs.length - 6;
  return (
    <Card>
      <DashboardSectionTitle
        title="Bugünün işleri"
        count={jobs.length > 0 ? String(jobs.length) : undefined}
        trailing={jobs.length > 0 && <Button onClick={openPlan}>Tümü</Button>}
      />
      {jobs.length === 0 && (
        <p className={styles.quiet}>{isLoading ? 'Bugünün işleri yükleniyor…' : 'Bugün planlı iş yok.'}</p>
      )}
      {jobs.slice(0, 6).map((job) => (
        <TodayJobRow key={job.id} job={job} state={todayJobState(job, isUnassigned(job), now)} />
      ))}
      {hidden > 0 && (
        <Button className={styles.more} onClick={openPlan}>
          {hidden} iş daha
        </Button>
      )}
    </Card>
  );
}

interface TodayJobRowProps {
  job: AppointmentRecord;
  state: ReturnType<typeof todayJobState>;
}

function TodayJobRow({ job, state }: TodayJobRowProps) {
  const detail = joinNonBlankWithDot([appointmentWork(job), whoGoes(job, useBusiness())]);
  return (
    <button
      type="button"
      className={styles.job}
      onClick={() => pushScreen(appointmentPage, { appointmentId: job.id })}
    >
      <b className={styles.time}>{formatTimeHm(job.zaman)}</b>
      <span className={styles.texts}>
        <b>{job.musteriAd || 'Müşteri'}</b>
        {detail && <span className={styles.detail}> · {detail}</span>}
      </span>
      <StatusNote tone={state.tone}>{state.label}</StatusNote>
    </button>
  );
}
