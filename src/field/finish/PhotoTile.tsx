import { PhotoFrame } from '#/data/photos/PhotoFrame';
import { PhotoImage } from '#/data/photos/PhotoImage';
import { usePhotoBytes } from '#/data/photos/usePhotoBytes';
import type { PhotoState } from '#/field/finish/finishState';
import { IconAction } from '#/kit/controls/IconAction';
import { useBusy } from '#/kit/controls/useBusy';
import IconCamera from '~icons/ic/outline-add-a-photo';
import IconDelete from '~icons/ic/outline-delete';
import styles from './PhotoTile.module.css';

interface PhotoTileProps {
  path: string;
  label: string;
  state: PhotoState;
  onRetry: () => void;
  onRemove: () => void;
}

/** The queue's own mark tells of the others. */
const uploads: Partial<Record<PhotoState, 'running' | 'failed'>> = { yukleniyor: 'running', hata: 'failed' };

/** A photo of the finished work, and how safe it is. */
export function PhotoTile({ path, label, state, onRetry, onRemove }: PhotoTileProps) {
  const { bytes } = usePhotoBytes(path);
  return (
    <PhotoFrame
      path={path}
      upload={uploads[state]}
      onRetry={onRetry}
      removal={<IconAction label={`${label}: kaldır`} icon={IconDelete} onClick={onRemove} />}
    >
      {bytes && <PhotoImage bytes={bytes} label={label} className={styles.photo} />}
    </PhotoFrame>
  );
}

export function TakePhotoTile({ onTap }: { onTap: () => Promise<void> }) {
  // A slow phone needs a moment to keep the photo: a second one meanwhile would be one too many.
  const [isTaking, runOnce] = useBusy();
  return (
    <button type="button" className={styles.take} disabled={isTaking} onClick={() => runOnce(onTap)}>
      <IconCamera aria-hidden />
      <b>Fotoğraf çek</b>
      <span>En az 1, en çok 4; son kontrolde ve formda görünür</span>
    </button>
  );
}
