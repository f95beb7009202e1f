import Button from '@mui/material/Button';
import { useBusy } from '#/kit/controls/useBusy';
import styles from './CountActionBar.module.css';

interface CountAction {
  label: string;
  /** Without it the button is off. */
  onPressed: (() => unknown) | undefined;
}

interface CountActionBarProps {
  text: string;
  primary: CountAction;
  secondary?: CountAction;
}

/** Low, since the keyboard is open while somebody counts. Only one step runs at a time. */
export function CountActionBar({ text, primary, secondary }: CountActionBarProps) {
  const [primaryRuns, runPrimary] = useBusy();
  const [secondaryRuns, runSecondary] = useBusy();
  return (
    <div className={styles.bar} data-bottom-bar>
      <div className={styles.content}>
        <span className={styles.text} role="status">
          {text}
        </span>
        <span className={styles.actions}>
          {secondary && (
            <Button
              disabled={primaryRuns || !secondary.onPressed}
              loading={secondaryRuns}
              onClick={() => runSecondary(() => secondary.onPressed?.())}
            >
              {secondary.label}
            </Button>
          )}
          <Button
            variant="contained"
            disabled={secondaryRuns || !primary.onPressed}
            loading={primaryRuns}
            onClick={() => runPrimary(() => primary.onPressed?.())}
          >
            {primary.label}
          </Button>
        </span>
      </div>
    </div>
  );
}
