/*
 * Lists the jobs left over from earlier days as short rows under a heading with their number. Each
 * row shows when the job was due, what it is about and how it is marked; tapping it opens the
 * job's own page.
 */
import { overdueMark } from '#/field/home/fieldJobTexts';
import { fieldJobPage } from '#/field/pages';
import { RowList } from '#/kit/frames/RowList';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDayMonth, formatTimeHm } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow } from '#/kit/views/ListRow';
import { NameAvatar } from '#/kit/views/NameAvatar';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import { isOpenUrgentAppointment } from '#/model/appointmentState';
import styles from './OverdueJobs.module.css';

/** Jobs of earlier days that are still to be done. */
export function OverdueJobs({ jobs }: { jobs: AppointmentRecord[] }) {
  return (
    <section className={styles.section}>
      <h2 className={styles.heading}>GECİKTİ · {jobs.length}</h2>
      <RowList>
        {jobs.map((job) => (
          <li key={job.id}>
            <OverdueJobRow job={job} />
          </li>
        ))}
      </RowList>
    </section>
  );
}

function OverdueJobRow({ job }: { job: AppointmentRecord }) {
  const mark = overdueMark(job);
  // The rows come from different days without a heading for each, so the date has to stand beside
  // the hour.
  const when = `${formatDayMonth(job.zaman)} · ${formatTimeHm(job.zaman)}`;
  // Blank parts of the detail are left out along with their dot. The tap hands over only the id,
  // not the record shown here. "Acil" comes in addition to the overdue mark, not in its place.
  return (
    <ListRow
      isShort
      leading={<NameAvatar name={job.musteriAd} radius={20} />}
      title={job.musteriAd || 'Müşteri'}
      detail={joinNonBlankWithDot([when, job.aciklama.trim(), job.cihazBaslik])}
      trailing={
        <span className={styles.marks}>
          {isOpenUrgentAppointment(job) && <StatusNote tone="hata">Acil</StatusNote>}
          <StatusNote tone={mark.tone}>{mark.text}</StatusNote>
        </span>
      }
      onTap={() => pushScreen(fieldJobPage, { appointmentId: job.id })}
    />
  );
}
