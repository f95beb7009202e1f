/*
 * Shows the technician's finished jobs: a row of figures on top and up to ten of the jobs below.
 * Both are drawn from the one list that completedJobs picks out of his jobs, so the figures cover
 * the whole of it while the rows stop at ten.
 */
import { completedFigures, completedJobs, finishedAt } from '#/field/home/completedJobs';
import { fieldJobState } from '#/field/home/fieldJobTexts';
import { Card } from '#/kit/frames/Card';
import { formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { useNow } from '#/kit/useNow';
import { StatTileRow } from '#/kit/views/StatTileRow';
import type { AppointmentRecord } from '#/model/appointment';
import IconHourglass from '~icons/ic/outline-hourglass-empty';
import IconVerified from '~icons/ic/outline-verified';
import styles from './CompletedJobsCard.module.css';

/** What the technician has done lately. Undefined while his jobs load. */
export function CompletedJobsCard({ jobs }: { jobs: readonly AppointmentRecord[] | undefined }) {
  const now = useNow();
  // Stays undefined while the jobs load: the tiles are still drawn, with undefined handed to
  // completedFigures, and there are no rows yet.
  const completed = jobs && completedJobs(jobs);
  return (
    <Card title="Tamamlanan işler">
      <StatTileRow tiles={completedFigures(completed, now)} />
      {completed?.slice(0, 10).map((job) => (
        <CompletedJobRow key={job.id} job={job} />
      ))}
    </Card>
  );
}

function CompletedJobRow({ job }: { job: AppointmentRecord }) {
  const state = fieldJobState(job);
  // Only a kontrol of 'tamam' earns the verified mark; any other value shows the hourglass. The
  // icons are hidden from screen readers, as state.text stands in the row too.
  return (
    <div className={styles.row}>
      {job.kontrol === 'tamam' ? (
        <IconVerified className={styles.done} aria-hidden />
      ) : (
        <IconHourglass className={styles.waiting} aria-hidden />
      )}
      <div className={styles.texts}>
        <div className={styles.title}>
          {formatDayMonthTime(finishedAt(job))} · {job.musteriAd}
        </div>
        <div className={styles.detail}>{joinNonBlankWithDot([job.aciklama.trim(), state.text])}</div>
      </div>
    </div>
  );
}
