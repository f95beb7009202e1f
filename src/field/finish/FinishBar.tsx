/*
 * Draws the bar with the finishing button, the hint and the number of things still to do. It
 * decides nothing itself: hint, count and permission are worked out by the caller from the state
 * of the finish.
 */
import Button from '@mui/material/Button';
import { useBusy } from '#/kit/controls/useBusy';
import { StatusNote } from '#/kit/views/StatusNote';
import IconFlag from '~icons/ic/round-flag';
import styles from './FinishBar.module.css';

interface FinishBarProps {
  hint: string;
  /**
   * At 0 the badge is left out and the hint stands alone.
   */
  missing: number;
  /** Brings what the hint speaks of into sight. */
  onShowMissing: (() => void) | undefined;
  /**
   * Kept apart from `missing`: the button obeys this alone, so a count above 0 doesn't by itself
   * disable it.
   */
  canFinish: boolean;
  onFinish: () => unknown;
}

/** Says what is still missing, in full: the technician reads it once, at the customer's door. */
export function FinishBar({ hint, missing, onShowMissing, canFinish, onFinish }: FinishBarProps) {
  // The button shows that it is loading while `onFinish` runs.
  const [isFinishing, runOnce] = useBusy();
  return (
    <div className={styles.bar} data-bottom-bar>
      <div className={styles.content}>
        <div className={styles.top}>
          <div className={styles.status} role="status">
            {missing > 0 && <StatusNote tone="uyari">{missing} eksik</StatusNote>}
            <span>{hint}</span>
          </div>
          {onShowMissing && (
            <Button className={styles.show} onClick={onShowMissing}>
              Göster
            </Button>
          )}
        </div>
        <Button
          variant="contained"
          fullWidth
          className={styles.button}
          startIcon={<IconFlag />}
          disabled={!canFinish}
          loading={isFinishing}
          loadingPosition="start"
          onClick={() => runOnce(onFinish)}
        >
          İşi bitirdim
        </Button>
      </div>
    </div>
  );
}
