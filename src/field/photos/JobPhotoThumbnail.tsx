import { openPhotoFullScreen } from '#/data/photos/openPhotoFullScreen';
import { PhotoImage } from '#/data/photos/PhotoImage';
import { usePhotoBytes } from '#/data/photos/usePhotoBytes';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import IconPhoto from '~icons/ic/outline-photo';
import styles from './JobPhotoThumbnail.module.css';

interface JobPhotoThumbnailProps {
  /** In the file store. */
  path: string;
  /** The side of the square. */
  size: number;
  label?: string;
}

/** A photo as a small square; a tap shows it large, or looks again for one that hasn't arrived. */
export function JobPhotoThumbnail({ path, size, label = 'Fotoğraf' }: JobPhotoThumbnailProps) {
  const { bytes, retry } = usePhotoBytes(path);
  const square = { width: size, height: size };
  if (bytes) {
    return (
      <button
        type="button"
        className={styles.square}
        style={square}
        onClick={() => openPhotoFullScreen(bytes, label)}
      >
        <PhotoImage bytes={bytes} label={label} className={styles.photo} />
      </button>
    );
  }
  const isMissing = bytes === null;
  const Picture = isMissing ? IconCloudOff : IconPhoto;
  return (
    <button
      type="button"
      className={styles.square}
      style={square}
      disabled={!isMissing}
      aria-label={isMissing ? `${label}: henüz gelmedi, yeniden dene` : `${label} yükleniyor`}
      onClick={retry}
    >
      <Picture aria-hidden />
      {isMissing && size >= 80 && <span className={styles.text}>Henüz gelmedi</span>}
    </button>
  );
}
