import CircularProgress from '@mui/material/CircularProgress';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import type { ReactNode } from 'react';
import { PhotoUploadStatusChip } from '#/field/photos/PhotoUploadStatusChip';
import { StatusNote } from '#/kit/views/StatusNote';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './PhotoTile.module.css';

interface PhotoTileProps {
  /** The photo, filling the tile. */
  children: ReactNode;
  /** Its path, to show what the upload queue says of it. */
  path: string;
  label?: string;
  /** For a photo that the queue didn't take. */
  upload?: 'running' | 'failed' | undefined;
  onRetry?: () => void;
  removal?: { label: string; icon: ReactNode; remove: () => unknown };
}

/** A photo of a job with its marks. */
export function PhotoTile({ children, path, label, upload, onRetry, removal }: PhotoTileProps) {
  return (
    <div className={styles.tile}>
      {children}
      {upload === 'running' && (
        <div className={styles.veil}>
          <CircularProgress color="inherit" aria-label="Fotoğraf yükleniyor" />
        </div>
      )}
      {upload === 'failed' && (
        <button type="button" className={styles.veil} onClick={onRetry}>
          <IconRefresh width={28} height={28} aria-hidden />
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
      {removal && upload !== 'running' && (
        <Tooltip title={removal.label}>
          <IconButton className={styles.remove} aria-label={removal.label} onClick={removal.remove}>
            {removal.icon}
          </IconButton>
        </Tooltip>
      )}
    </div>
  );
}
