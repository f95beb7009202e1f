/*
 * Shows a single job of the technician on a page of its own, with the same card as in the day
 * list. The job is looked up by its id in his live list at each render, so the page follows
 * changes and turns to a notice once the job is no longer there.
 */
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import styles from '#/field/home/FieldHomePage.module.css';
import { FieldJobCard } from '#/field/home/FieldJobCard';
import { JobsNotRead } from '#/field/home/JobsNotRead';
import { useOwnJobs } from '#/field/home/useOwnJobs';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { formatDayRelative, formatTimeHm } from '#/kit/text/dates';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import IconEventBusy from '~icons/ic/outline-event-busy';

/** One job of the technician, until it is cancelled or given to somebody else. */
export function FieldJobPage({ appointmentId }: { appointmentId: string }) {
  const { phase, value: jobs } = useOwnJobs();
  const requests = useLive(useAppState().ownMaterialRequests);
  // A cancelled job counts as not found, even while it is still in the list.
  const job = jobs?.find(({ id, durum }) => id === appointmentId && durum !== 'iptal');
  // The notice that the job is gone waits until the jobs have been read; otherwise it would show
  // during loading. The day stands above the card, so the card's time is the hour alone.
  return (
    <>
      <TopBar title={job?.musteriAd || 'İş'} />
      <div className={styles.body}>
        <PageWidthBox>
          {job && (
            <>
              <p className={styles.day}>{formatDayRelative(job.zaman, new Date())}</p>
              <FieldJobCard
                job={job}
                time={formatTimeHm(job.zaman)}
                requests={requests.filter(({ randevuId }) => randevuId === job.id)}
                isCurrent
              />
            </>
          )}
          {jobs && !job && <EmptyState icon={IconEventBusy} message="Bu iş artık listende yok." />}
          {phase === 'hata' && <JobsNotRead />}
          {phase === 'yukleniyor' && <LoadingView />}
        </PageWidthBox>
      </div>
    </>
  );
}
