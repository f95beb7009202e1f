import { type ReactNode, useRef } from 'react';
import { createPortal } from 'react-dom';
import { cardPlace, useJobDrag } from '#/jobs/dispatch/drag/useJobDrag';
import { formatDayRelative, formatTimeHm } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import IconDrag from '~icons/ic/round-drag-indicator';
import styles from './DraggableJobRow.module.css';

interface DraggableJobRowProps {
  job: AppointmentRecord;
  now: Date;
  children: ReactNode;
}

/** Once somebody has set out, the job is his; its editor can still give it to another. */
export const isAssignableAppointment = ({ durum, kapanis }: Pick<AppointmentRecord, 'durum' | 'kapanis'>) =>
  durum === 'bekliyor' && !kapanis;

/** A row or a block that can be carried to a technician while nobody has begun with it. */
export function DraggableJobRow({ job, now, children }: DraggableJobRowProps) {
  return isAssignableAppointment(job) ? (
    <Carried job={job} now={now}>
      {children}
    </Carried>
  ) : (
    children
  );
}

function Carried({ job, now, children }: DraggableJobRowProps) {
  const source = useRef<HTMLDivElement>(null);
  const card = useRef<HTMLDivElement>(null);
  const start = useJobDrag(source, card, job);
  return (
    <div ref={source} className={start ? styles.taken : styles.source}>
      {children}
      {start &&
        createPortal(
          <div ref={card} className={styles.card} style={{ translate: cardPlace(start) }}>
            <IconDrag className={styles.handle} aria-hidden />
            <span className={styles.texts}>
              <b>{job.musteriAd || 'Müşteri'}</b>
              <small>
                {formatDayRelative(job.zaman, now)} {formatTimeHm(job.zaman)} · bir ustanın satırına bırak
              </small>
            </span>
          </div>,
          document.body,
        )}
    </div>
  );
}
