import type { AppointmentRecord } from '#/model/appointment';
import IconCheck from '~icons/ic/outline-check-circle';
import IconError from '~icons/ic/outline-error';
import IconPhoto from '~icons/ic/outline-photo-camera';
import styles from './MissingItems.module.css';

/** What the final check sent back. */
export function MissingItems({ job }: { job: AppointmentRecord }) {
  if (job.kontrol !== 'eksik' || job.eksikler.length === 0) return null;
  return (
    <div className={styles.items}>
      <div className={styles.heading}>
        Son kontrolde eksik çıktı{job.kontrolEden && ` · ${job.kontrolEden}`}
      </div>
      {job.eksikler.map((item) => (
        <div key={item.id} className={styles.item}>
          {item.kapandi ? (
            <IconCheck className={styles.closed} aria-label="Kapandı" />
          ) : (
            <IconError className={styles.open} aria-label="Açık" />
          )}
          <span className={styles.text}>{item.metin}</span>
          {item.kapandi && item.foto && <IconPhoto className={styles.photo} aria-label="Fotoğraflı" />}
        </div>
      ))}
    </div>
  );
}
