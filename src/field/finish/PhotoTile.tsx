import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import type { PhotoState } from '#/field/finish/finishState';
import { PhotoImage } from '#/field/photos/PhotoImage';
import { PhotoUploadStatusChip } from '#/field/photos/PhotoUploadStatusChip';
import { usePhotoBytes } from '#/field/photos/usePhotoBytes';
import IconCamera from '~icons/ic/outline-add-a-photo';
import IconClose from '~icons/ic/round-close';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './PhotoTile.module.css';

interface PhotoTileProps {
  path: string;
  label: string;
  state: PhotoState;
  onRetry: () => void;
  onRemove: () => void;
}

/** A photo of the finished work, and how safe it is. */
export function PhotoTile({ path, label, state, onRetry, onRemove }: PhotoTileProps) {
  const { bytes } = usePhotoBytes(path);
  return (
    <div className={styles.tile}>
      {bytes && <PhotoImage bytes={bytes} label={label} className={styles.photo} />}
      {state === 'yukleniyor' && (
        <span className={styles.veil}>
          <CircularProgress color="inherit" size={28} aria-label="Yükleniyor" />
        </span>
      )}
      {state === 'hata' && (
        <button type="button" className={styles.veil} onClick={onRetry}>
          <IconRefresh aria-hidden />
          Yüklenemedi
          <br />
          Tekrar dene
        </button>
      )}
      {state === 'kuyrukta' && (
        <span className={styles.state}>
          <PhotoUploadStatusChip path={path} />
        </span>
      )}
      {state !== 'yukleniyor' && (
        <Button
          size="small"
          className={styles.remove}
          startIcon={<IconClose />}
          aria-label={`${label}: kaldır`}
          onClick={onRemove}
        >
          Kaldır
        </Button>
      )}
    </div>
  );
}

export function TakePhotoTile({ onTap }: { onTap: () => void }) {
  return (
    <button type="button" className={styles.take} onClick={onTap}>
      <IconCamera aria-hidden />
      <b>Fotoğraf çek</b>
      <span>En az 1, en çok 4; son kontrolde ve formda görünür</span>
    </button>
  );
}
