import CircularProgress from '@mui/material/CircularProgress';
import styles from './LoadingView.module.css';

/** Until a screen's first data arrives. */
export function LoadingView() {
  return (
    <div className={styles.view}>
      {/* One that also grows and shrinks is redrawn by the processor that it waits for. */}
      <CircularProgress disableShrink aria-label="Yükleniyor" />
    </div>
  );
}
