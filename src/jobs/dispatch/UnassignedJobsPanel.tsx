import Button from '@mui/material/Button';
import { useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { openAppointment } from '#/customers/appointments/openAppointment';
import { useLive } from '#/data/useLive';
import { type DailyPlan, meetingsWaitText, unassignedPhrase } from '#/jobs/dispatch/dailyPlan';
import { DraggableJobRow } from '#/jobs/dispatch/drag/DraggableJobRow';
import { pickTechnicianForAppointment } from '#/jobs/dispatch/pickTechnician';
import { JobActionRow } from '#/jobs/dispatch/views/JobActionRow';
import styles from '#/jobs/dispatch/views/panel.module.css';
import { SeeAllButton } from '#/jobs/dispatch/views/SeeAllButton';
import { opensStage } from '#/jobs/pages';
import { changeAppointment, planSale } from '#/jobs/planWork';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import { formatDayRelative, formatTimeHm } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import { isOpenUrgentAppointment } from '#/model/appointmentState';
import { quoteNumberLabel } from '#/model/quote';
import { salesStaffChoices } from '#/model/rights';

const fewJobs = 6;
const fewSales = 4;

interface UnassignedJobsPanelProps {
  plan: DailyPlan;
  /** Those to which nobody goes. */
  meetings: readonly AppointmentRecord[];
  now: Date;
}

/** Jobs that no technician has, meetings without a seller, and sales without a work day. */
export function UnassignedJobsPanel({ plan, meetings, now }: UnassignedJobsPanelProps) {
  const session = useAppState();
  const sales = useLive(session.salesAwaitingAppointment);
  const person = useCurrentUser();
  const business = useBusiness();
  const hasSellers = salesStaffChoices(business).length > 0;
  const [showsAll, setShowsAll] = useState(false);
  const { unassigned, unassignedToday } = plan;
  const shown = showsAll ? unassigned : unassigned.slice(0, fewJobs);
  const summary = joinNonBlankWithDot([
    unassigned.length > 0
      ? `${unassigned.length} iş · ${unassignedPhrase(unassigned.length, unassignedToday)}`
      : '',
    meetingsWaitText(meetings.length),
    sales.length > 0 ? `${sales.length} satış iş günü bekliyor` : '',
  ]);

  return (
    <Card>
      <DashboardSectionTitle
        title="Atanmamış işler"
        count={String(unassigned.length + meetings.length + sales.length)}
      />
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
                  onOpen={() => openAppointment(job, person, business)}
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
          {meetings.map((meeting) => (
            <li key={meeting.id}>
              <JobActionRow
                title={meeting.musteriAd || 'Müşteri'}
                detail={joinNonBlankWithDot(['Görüşme', timeOf(meeting, now), meeting.aciklama])}
                onOpen={() => openAppointment(meeting, person, business)}
                actionLabel={hasSellers ? 'Satışçı seç' : 'Düzenle'}
                onAction={() => changeAppointment(session, meeting)}
              />
            </li>
          ))}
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

const timeOf = ({ zaman }: AppointmentRecord, now: Date) =>
  `${formatDayRelative(zaman, now)} ${formatTimeHm(zaman)}`;

/** Whoever still stands on an unassigned job is no technician any more. */
function unassignedJobDetail(job: AppointmentRecord, now: Date): string {
  const whoLeft = job.atananAd ? `${job.atananAd} artık ekipte değil` : 'Önceki usta ekipte değil';
  return joinNonBlankWithDot([job.atananUid ? whoLeft : '', timeOf(job, now), appointmentWork(job)]);
}
