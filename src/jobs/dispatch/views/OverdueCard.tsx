import type { ReactNode } from 'react';
import { SeeAllButton } from '#/jobs/dispatch/views/SeeAllButton';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import styles from './OverdueCard.module.css';

interface OverdueCardProps {
  title: string;
  hint: string;
  jobs: readonly AppointmentRecord[];
  /** Shows the first five; without it all stand here. */
  onSeeAll?: (() => void) | undefined;
  children: (job: AppointmentRecord) => ReactNode;
}

/** What earlier days have left over, in the colour of an error. Takes no room when there is nothing. */
export function OverdueCard({ title, hint, jobs, onSeeAll, children }: OverdueCardProps) {
  if (jobs.length === 0) return null;
  const shown = onSeeAll ? jobs.slice(0, 5) : jobs;
  return (
    <section className={styles.card}>
      <div className={styles.heading}>
        <h2 className={styles.title}>{title}</h2>
        <StatusNote tone="hata">{jobs.length}</StatusNote>
      </div>
      <p className={styles.hint}>{hint}</p>
      <ul className={styles.jobs}>
        {shown.map((job) => (
          <li key={job.id}>{children(job)}</li>
        ))}
      </ul>
      {onSeeAll && shown.length < jobs.length && <SeeAllButton count={jobs.length} onClick={onSeeAll} />}
    </section>
  );
}
