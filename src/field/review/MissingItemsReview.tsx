import { useBusiness } from '#/account/appState';
import { JobPhotoThumbnail } from '#/field/photos/JobPhotoThumbnail';
import { missingItemState } from '#/field/review/missingItemState';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import { canBeSentBack } from '#/model/awaitsDecision';
import IconCheck from '~icons/ic/outline-check-circle';
import IconError from '~icons/ic/outline-error';
import styles from './MissingItemsReview.module.css';

/** What earlier checks sent back, and what became of it. */
export function MissingItemsReview({ appointment }: { appointment: AppointmentRecord }) {
  const isWithTechnician = canBeSentBack(appointment, useBusiness());
  const items = appointment.eksikler;
  const open = items.filter((item) => !item.kapandi).length;
  return (
    <section>
      <SectionHeading
        title="Eksikler"
        trailing={
          open > 0 ? (
            <StatusNote tone="uyari">{open} açık</StatusNote>
          ) : (
            <StatusNote tone="tamam">Hepsi kapandı</StatusNote>
          )
        }
      />
      <ul className={styles.rows}>
        {items.map((item) => (
          <li key={item.id}>
            <ListRow
              leading={
                item.kapandi ? (
                  <IconCheck className={styles.closed} aria-hidden />
                ) : (
                  <IconError className={styles.open} aria-hidden />
                )
              }
              title={item.metin}
              detail={missingItemState(item, isWithTechnician)}
              trailing={item.foto && <JobPhotoThumbnail path={item.foto} size={56} label={item.metin} />}
            />
          </li>
        ))}
      </ul>
    </section>
  );
}
