import { JobPhotoThumbnail } from '#/field/photos/JobPhotoThumbnail';
import styles from './PhotoRow.module.css';

export function PhotoRow({ paths, size, label }: { paths: readonly string[]; size: number; label?: string }) {
  return (
    <div className={styles.photos}>
      {paths.map((path) => (
        <JobPhotoThumbnail key={path} path={path} size={size} label={label} />
      ))}
    </div>
  );
}
