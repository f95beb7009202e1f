import Button from '@mui/material/Button';
import { openPhotoFullScreen } from '#/data/photos/openPhotoFullScreen';
import { PhotoImage } from '#/data/photos/PhotoImage';
import { usePhotoBytes } from '#/data/photos/usePhotoBytes';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadingView } from '#/kit/views/LoadingView';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import styles from './CompanyDocumentPhotoView.module.css';

interface CompanyDocumentPhotoViewProps {
  /** In the file store. */
  path: string;
  /** What is on it. */
  label: string;
  /** Cut to this height; without one the whole paper is seen. */
  height?: number;
}

/** The photographed paper; a tap shows it large, to be read. */
export function CompanyDocumentPhotoView({ path, label, height }: CompanyDocumentPhotoViewProps) {
  const { bytes, retry } = usePhotoBytes(path);
  if (bytes) {
    return (
      <button
        type="button"
        className={styles.photo}
        style={{ height }}
        onClick={() => openPhotoFullScreen(bytes, label)}
      >
        <PhotoImage bytes={bytes} label={label} className={height ? styles.cropped : styles.whole} />
      </button>
    );
  }
  if (bytes === undefined) {
    return (
      <div className={styles.loading}>
        <LoadingView />
      </div>
    );
  }
  return (
    <div>
      <IconNoticeRow icon={IconCloudOff} message="Fotoğraf açılamadı. İnternet gelince yeniden dene." />
      <Button onClick={retry}>Yeniden dene</Button>
    </div>
  );
}
