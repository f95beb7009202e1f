import CircularProgress from '@mui/material/CircularProgress';
import type { ReactNode } from 'react';
import { photoQueue } from '#/data/photos/photoQueue';
import { photoUploadStatus } from '#/data/photos/photoQueueTexts';
import { useSharedValue } from '#/kit/sharedValue';
import { StatusNote } from '#/kit/views/StatusNote';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './PhotoFrame.module.css';

interface PhotoFrameProps {
  /** The photo, filling the frame. */
  children: ReactNode;
  /** Its path, to show what the upload queue says of it. */
  path: string;
  label?: string;
  /** For a photo that the queue didn't take. */
  upload?: 'running' | 'failed' | undefined;
  onRetry?: () => void;
  /** The button that removes it; a photo on its way can't be. */
  removal?: ReactNode;
}

/** A photo among others, and how safe it is. */
export function PhotoFrame({ children, path, label, upload, onRetry, removal }: PhotoFrameProps) {
  return (
    <div className={styles.frame}>
      {children}
      {upload === 'running' && (
        <span className={styles.veil}>
          <CircularProgress color="inherit" size={28} aria-label="Fotoğraf yükleniyor" />
        </span>
      )}
      {upload === 'failed' && (
        <button type="button" className={styles.veil} onClick={onRetry}>
          <IconRefresh aria-hidden />
          Yüklenemedi
          <br />
          Tekrar dene
        </button>
      )}
      {label && (
        <span className={styles.label}>
          <StatusNote tone="bilgi">{label}</StatusNote>
        </span>
      )}
      <span className={styles.status}>
        <PhotoUploadStatusChip path={path} />
      </span>
      {upload !== 'running' && <span className={styles.removal}>{removal}</span>}
    </div>
  );
}

/** Nothing once the photo has arrived. */
function PhotoUploadStatusChip({ path }: { path: string }) {
  const status = photoUploadStatus(useSharedValue(photoQueue.tasks), path);
  return status && <StatusNote tone="uyari">{status}</StatusNote>;
}
