import Button from '@mui/material/Button';
import type { Strokes } from '#/contracts/signature/strokes';
import { useBusy } from '#/kit/controls/useBusy';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import IconCheck from '~icons/ic/round-check';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './SignatureActions.module.css';

interface SignatureActionsProps {
  strokes: Strokes;
  onClear: () => void;
  saveLabel: string;
  /** While it is stored. */
  busyLabel?: string;
  onSave: () => unknown;
}

export function SignatureActions({
  strokes,
  onClear,
  saveLabel,
  busyLabel = saveLabel,
  onSave,
}: SignatureActionsProps) {
  const [saving, runOnce] = useBusy();
  return (
    <div className={styles.actions}>
      {/* A finger that signs up to the edge of the glass goes back on many phones. */}
      <UnsavedChangesGuard isDirty={() => strokes.length > 0} />
      <Button
        variant="outlined"
        startIcon={<IconRefresh />}
        disabled={saving || strokes.length === 0}
        onClick={onClear}
      >
        Temizle
      </Button>
      <Button
        className={styles.save}
        variant="contained"
        startIcon={<IconCheck />}
        disabled={saving}
        onClick={() => runOnce(onSave)}
      >
        {saving ? busyLabel : saveLabel}
      </Button>
    </div>
  );
}
