import CircularProgress from '@mui/material/CircularProgress';
import styles from './LoadingView.module.css';

/** Until a screen's first data arrives. */
export function LoadingView() {
  return (
    <div className={styles.view}>
      <CircularProgress aria-label="Yükleniyor" />
    </div>
  );
}
