import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import { useBusy } from '#/kit/controls/useBusy';
import { useScrollArea } from '#/kit/pages/ScrollArea';
import type { Icon } from '#/kit/views/icon';
import { StatusNote } from '#/kit/views/StatusNote';
import styles from './BottomActionBar.module.css';

interface BottomActionBarProps {
  primaryLabel: string;
  /** The bar shows by itself that a promise is being waited for. Without it the button is off. */
  onPrimary?: (() => unknown) | undefined;
  primaryIcon?: Icon;
  /** What is still missing, or what state things are in. */
  statusText?: string;
  warningText?: string;
  totalText?: string;
  totalDetail?: string;
  /** Where it gets longer while somebody types: a bar that grows then would cover his field. */
  keepsLineForDetail?: boolean;
  secondaryLabel?: string;
  onSecondary?: () => unknown;
  busy?: boolean;
  maxWidth?: number;
}

/** The one decisive action of an editor, always in reach of the thumb. */
export function BottomActionBar(bar: BottomActionBarProps) {
  const [primaryRuns, runPrimary] = useBusy();
  const [secondaryRuns, runSecondary] = useBusy();
  const primaryBusy = bar.busy || primaryRuns;
  const PrimaryIcon = bar.primaryIcon;
  const page = useScrollArea();

  /** Where something was wrong, one goes on with the first field that says so: it may stand far above. */
  async function act() {
    await runPrimary(() => bar.onPrimary?.());
    requestAnimationFrame(() => page.current?.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus());
  }

  return (
    <div className={styles.bar} data-bottom-bar>
      <div className={styles.content} style={{ maxWidth: bar.maxWidth ?? 720 }}>
        {bar.totalText && (
          <div className={styles.total}>
            <span>Toplam</span>
            <b>{bar.totalText}</b>
            {bar.totalDetail && (
              <small className={bar.keepsLineForDetail ? styles.ownLine : undefined}>{bar.totalDetail}</small>
            )}
          </div>
        )}
        {/* Always there: a screen reader tells what changes in it, not what comes with it. */}
        <div className={styles.status} role="status">
          {bar.warningText && <StatusNote tone="uyari">{bar.warningText}</StatusNote>}
          {bar.statusText && (
            <span className={bar.warningText ? styles.warnedText : styles.statusText}>{bar.statusText}</span>
          )}
        </div>
        <Button
          className={styles.button}
          variant="contained"
          fullWidth
          disabled={secondaryRuns || !bar.onPrimary}
          loading={primaryBusy}
          loadingIndicator={<CircularProgress color="inherit" size={22} aria-label="Sürüyor" />}
          startIcon={PrimaryIcon && <PrimaryIcon />}
          onClick={act}
        >
          <span className={styles.label}>{bar.primaryLabel}</span>
        </Button>
        {bar.secondaryLabel && (
          <Button
            className={styles.button}
            fullWidth
            disabled={primaryBusy}
            loading={secondaryRuns}
            onClick={() => runSecondary(() => bar.onSecondary?.())}
          >
            <span className={styles.label}>{bar.secondaryLabel}</span>
          </Button>
        )}
      </div>
    </div>
  );
}
