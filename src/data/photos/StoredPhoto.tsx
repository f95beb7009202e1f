import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import { openPhotoFullScreen } from '#/data/photos/openPhotoFullScreen';
import { PhotoImage } from '#/data/photos/PhotoImage';
import { photoQueue } from '#/data/photos/photoQueue';
import { usePhotoBytes } from '#/data/photos/usePhotoBytes';
import IconBroken from '~icons/ic/outline-broken-image';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import styles from './StoredPhoto.module.css';

/** A photo by its path, filling a tile; a tap shows it large. */
export function StoredPhoto({ path, label }: { path: string; label: string }) {
  const { bytes, retry } = usePhotoBytes(path);
  if (bytes) {
    return (
      <button type="button" className={styles.photo} onClick={() => openPhotoFullScreen(bytes, label)}>
        <PhotoImage bytes={bytes} label={label} className={styles.picture} />
      </button>
    );
  }
  if (bytes === undefined) {
    return (
      <div className={styles.state}>
        <CircularProgress aria-label="Yükleniyor" />
      </div>
    );
  }
  // Nobody else has a photo that was never sent.
  const isLost = photoQueue.findQueuedUpload(path) !== undefined || photoQueue.isLostPhoto(path);
  return (
    <div className={styles.state}>
      {isLost ? (
        <>
          <IconBroken width={28} height={28} aria-hidden />
          Telefonda bulunamadı.
          <br />
          Silip yeniden çek.
        </>
      ) : (
        <>
          <IconCloudOff width={28} height={28} aria-hidden />
          <Button onClick={retry}>Yeniden dene</Button>
        </>
      )}
    </div>
  );
}
