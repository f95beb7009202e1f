import Button from '@mui/material/Button';
import type { TeamDay, TechnicianDay } from '#/app/dashboard/dashboardWork';
import { technicianCountLine } from '#/app/dashboard/dayTexts';
import { meetingsWaitText } from '#/jobs/dispatch/dailyPlan';
import { appointmentPage, dailyPlanPage } from '#/jobs/pages';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import { pushScreen } from '#/kit/pages/pageStack';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { SkeletonLines } from '#/kit/views/SkeletonBar';
import { StatusNote } from '#/kit/views/StatusNote';
import { appointmentWork } from '#/model/appointment';
import styles from './FieldNowBlock.module.css';

interface FieldNowBlockProps {
  day: TeamDay;
  meetingsWithoutSeller: number;
  isLoading: boolean;
}

/** "Şimdi sahada": what each technician is on, those first who need a call. */
export function FieldNowBlock({ day, meetingsWithoutSeller, isLoading }: FieldNowBlockProps) {
  const { technicians, inField, unassigned } = day;
  return (
    <Card>
      <DashboardSectionTitle
        title="Şimdi sahada"
        count={
          technicians.length > 0 && !isLoading ? technicianCountLine(technicians.length, inField) : undefined
        }
        trailing={<Button onClick={() => pushScreen(dailyPlanPage)}>Günün planı</Button>}
      />
      {isLoading && <p className={styles.quiet}>Bugünün işleri yükleniyor…</p>}
      {unassigned > 0 && <p className={styles.unassigned}>{unassigned} iş henüz bir ustaya verilmedi.</p>}
      {meetingsWithoutSeller > 0 && (
        <p className={styles.unassigned}>{meetingsWaitText(meetingsWithoutSeller)}.</p>
      )}
      {technicians.length === 0 && (
        <p className={styles.quiet}>Ekipte usta yok. Ustalar eklenince günü burada görünür.</p>
      )}
      <div className={styles.room}>
        <div className={styles.technicians}>
          {technicians.map((one) =>
            isLoading ? (
              <div key={one.uid} className={styles.technician}>
                <b className={styles.name}>{one.name || 'Usta'}</b>
                <SkeletonLines count={2} />
              </div>
            ) : (
              <TechnicianDayCard key={one.uid} technician={one} />
            ),
          )}
        </div>
      </div>
    </Card>
  );
}

function TechnicianDayCard({ technician }: { technician: TechnicianDay }) {
  const { name, jobCount, tomorrowCount, status } = technician;
  const { job } = status;
  const work = job && joinNonBlankWithDot([job.musteriAd, appointmentWork(job)]);
  const content = (
    <>
      <b className={styles.name}>{name || 'Usta'}</b>
      <span className={styles.state}>
        <StatusNote tone={status.tone}>{status.label}</StatusNote>
        <span className={styles.detail}>{status.detail}</span>
      </span>
      <span className={styles.work}>
        {work || (tomorrowCount > 0 ? `Yarın ${tomorrowCount} iş` : 'Yarın iş yok')}
      </span>
      {jobCount > 0 && (
        <>
          <span className={styles.track}>
            <span className={styles.bar} style={{ width: `${(status.finished * 100) / jobCount}%` }} />
          </span>
          <span className={styles.detail}>
            {status.finished} / {jobCount} iş bitti
          </span>
        </>
      )}
    </>
  );
  if (!job) return <div className={styles.technician}>{content}</div>;
  return (
    <button
      type="button"
      className={styles.technician}
      onClick={() => pushScreen(appointmentPage, { appointmentId: job.id })}
    >
      {content}
    </button>
  );
}
