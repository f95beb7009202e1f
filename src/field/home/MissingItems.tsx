/*
 * Lists what the final check found missing on a job and lets the technician close each item, with
 * a photo or without. It keeps no state of its own: an item changes its look when the job comes in
 * again with kapandi set.
 */
import { useAppState } from '#/account/appState';
import { closeMissingItemWithoutPhoto, closeMissingItemWithPhoto } from '#/field/home/closeMissingItem';
import { ActionButton } from '#/kit/controls/ActionButton';
import type { AppointmentRecord } from '#/model/appointment';
import type { MissingItem } from '#/model/missingItem';
import IconCheck from '~icons/ic/outline-check-circle';
import IconError from '~icons/ic/outline-error';
import IconPhoto from '~icons/ic/outline-photo-camera';
import styles from './MissingItems.module.css';

/** What the final check sent back. With the last of it the work returns to the check. */
export function MissingItems({ job }: { job: AppointmentRecord }) {
  // Both are needed: once kontrol is no longer 'eksik' the section goes, even if the items are
  // still on the job.
  if (job.kontrol !== 'eksik' || job.eksikler.length === 0) return null;
  // Closed items stay in the list with a check mark and lose their buttons. The camera mark
  // appears only on a closed item that has a photo.
  return (
    <section className={styles.items} aria-label="Son kontrolde çıkan eksikler">
      <div className={styles.heading}>
        Son kontrolde eksik çıktı{job.kontrolEden && ` · ${job.kontrolEden}`}
      </div>
      <ul className={styles.list}>
        {job.eksikler.map((item) => (
          <li key={item.id}>
            <div className={styles.item}>
              {item.kapandi ? (
                <IconCheck className={styles.closed} aria-label="Kapandı" />
              ) : (
                <IconError className={styles.open} aria-label="Açık" />
              )}
              <span className={styles.text}>{item.metin}</span>
              {item.kapandi && item.foto && <IconPhoto className={styles.photo} aria-label="Fotoğraflı" />}
            </div>
            {!item.kapandi && <CloseButtons job={job} item={item} />}
          </li>
        ))}
      </ul>
    </section>
  );
}

function CloseButtons({ job, item }: { job: AppointmentRecord; item: MissingItem }) {
  const { repository } = useAppState();
  // The way with a photo is the filled button, so it stands out from the plain one.
  return (
    <div className={styles.buttons}>
      <ActionButton
        variant="contained"
        startIcon={<IconPhoto />}
        onClick={() => closeMissingItemWithPhoto(repository, job, item)}
      >
        Fotoğrafla kapat
      </ActionButton>
      <ActionButton variant="outlined" onClick={() => closeMissingItemWithoutPhoto(repository, job, item)}>
        Kapattım
      </ActionButton>
    </div>
  );
}
