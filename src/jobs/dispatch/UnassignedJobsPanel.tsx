import Button from '@mui/material/Button';
import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { type DailyPlan, unassignedPhrase } from '#/jobs/dispatch/dailyPlan';
import { DraggableJobRow } from '#/jobs/dispatch/drag/DraggableJobRow';
import { pickTechnicianForAppointment } from '#/jobs/dispatch/pickTechnician';
import { JobActionRow } from '#/jobs/dispatch/views/JobActionRow';
import styles from '#/jobs/dispatch/views/panel.module.css';
import { SeeAllButton } from '#/jobs/dispatch/views/SeeAllButton';
import { opensStage } from '#/jobs/pages';
import { planSale } from '#/jobs/planWork';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import { formatDayRelative, formatTimeHm } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import { isOpenUrgentAppointment } from '#/model/appointmentState';
import { quoteNumberLabel } from '#/model/quote';

const fewJobs = 6;
const fewSales = 4;

/** Jobs that no technician has, and sales without a work day. */
export function UnassignedJobsPanel({ plan, now }: { plan: DailyPlan; now: Date }) {
  const session = useAppState();
  const sales = useLive(session.salesAwaitingAppointment);
  const [showsAll, setShowsAll] = useState(false);
  const { unassigned, unassignedToday } = plan;
  const shown = showsAll ? unassigned : unassigned.slice(0, fewJobs);
  const summary = joinNonBlankWithDot([
    unassigned.length > 0
      ? `${unassigned.length} iş · ${unassignedPhrase(unassigned.length, unassignedToday)}`
      : '',
    sales.length > 0 ? `${sales.length} satış iş günü bekliyor` : '',
  ]);

  return (
    <Card>
      <DashboardSectionTitle title="Atanmamış işler" count={String(unassigned.length + sales.length)} />
      <p className={styles.muted}>{summary || 'Her işin bir ustası var.'}</p>
      {summary && (
        <ul className={styles.list}>
          {shown.map((job) => (
            <li key={job.id}>
              <DraggableJobRow job={job} now={now}>
                <JobActionRow
                  title={job.musteriAd || 'Müşteri'}
                  detail={unassignedJobDetail(job, now)}
                  urgent={isOpenUrgentAppointment(job)}
                  actionLabel="Ustaya ver"
                  onAction={() => pickTechnicianForAppointment(session, job)}
                />
              </DraggableJobRow>
            </li>
          ))}
          {unassigned.length > fewJobs && (
            <li>
              <Button className={styles.seeAll} onClick={() => setShowsAll(!showsAll)}>
                {showsAll ? 'Daha az göster' : `Tümünü göster (${unassigned.length})`}
              </Button>
            </li>
          )}
          {sales.slice(0, fewSales).map((quote) => (
            <li key={quote.id}>
              <JobActionRow
                title={quote.musteriAd || 'Müşteri'}
                detail={`Satış oldu, iş başlangıcı bekliyor · ${quoteNumberLabel(quote)}`}
                actionLabel="Randevu ver"
                onAction={() => planSale(session, quote)}
              />
            </li>
          ))}
        </ul>
      )}
      {sales.length > fewSales && <SeeAllButton count={sales.length} onClick={opensStage('planlama')} />}
    </Card>
  );
}

/** Whoever still stands on an unassigned job is no technician any more. */
function unassignedJobDetail(job: AppointmentRecord, now: Date): string {
  const whoLeft = job.atananAd ? `${job.atananAd} artık ekipte değil` : 'Önceki usta ekipte değil';
  return joinNonBlankWithDot([
    job.atananUid ? whoLeft : '',
    `${formatDayRelative(job.zaman, now)} ${formatTimeHm(job.zaman)}`,
    appointmentWork(job),
  ]);
}
