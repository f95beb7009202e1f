import type { PhotoBytes } from '#/data/photos/usePhotoBytes';
import { ZoomablePhoto } from '#/data/photos/ZoomablePhoto';
import { IconAction } from '#/kit/controls/IconAction';
import { openDialog } from '#/kit/pages/pageStack';
import IconClose from '~icons/ic/round-close';
import styles from './openPhotoFullScreen.module.css';

export const openPhotoFullScreen = (bytes: PhotoBytes, title = 'Fotoğraf') =>
  openDialog(PhotoFullScreen, { bytes, title });

interface PhotoFullScreenProps {
  bytes: PhotoBytes;
  title: string;
  close: () => void;
}

function PhotoFullScreen({ bytes, title, close }: PhotoFullScreenProps) {
  return (
    <div role="dialog" aria-modal aria-label={title} className={styles.screen} tabIndex={-1}>
      <div className={styles.bar}>
        <h2 className={styles.title}>{title}</h2>
        <IconAction label="Kapat" icon={IconClose} onClick={close} />
      </div>
      <div className={styles.photo}>
        <ZoomablePhoto bytes={bytes} label={title} />
      </div>
    </div>
  );
}
