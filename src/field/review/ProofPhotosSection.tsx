import { PhotoRow } from '#/field/review/PhotoRow';
import { proofPhotoGroups } from '#/field/review/proofPhotoGroups';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { Note } from '#/kit/views/Note';
import { StatusNote } from '#/kit/views/StatusNote';
import type { ProofPhoto } from '#/model/appointment';
import styles from './ProofPhotosSection.module.css';

/** Photos whose job was taken from the technician before they arrived: they still prove his work. */
export function ProofPhotosSection({ photos }: { photos: readonly ProofPhoto[] }) {
  if (photos.length === 0) return null;
  return (
    <section>
      <SectionHeading
        title="Kanıt fotoğrafları"
        trailing={<StatusNote tone="sonuk">{photos.length}</StatusNote>}
      />
      <Note>
        İşin kaydına yazılamadı (iş iptal edildi ya da başka çalışana verildi); kanıt olarak saklanır,
        silinmez.
      </Note>
      {proofPhotoGroups(photos).map(({ title, photos: group }) => (
        <div key={title}>
          <h3 className={styles.title}>{title}</h3>
          <PhotoRow paths={group.map(({ yol }) => yol)} size={80} label={title} />
        </div>
      ))}
    </section>
  );
}
