import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { useBusy } from '#/kit/controls/useBusy';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { SignaturePad } from '#/kit/signature/SignaturePad';
import type { Strokes } from '#/kit/signature/strokes';
import IconCheck from '~icons/ic/round-check';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './SignatureField.module.css';

interface SignatureFieldProps {
  strokes: Strokes;
  onChange: (strokes: Strokes) => void;
  hint: string;
  saveLabel: string;
  /** While it is stored. */
  busyLabel?: string;
  onSave: () => unknown;
  /** A way without signing here. */
  otherWay?: ReactNode;
  /** What is signed, and by whom. */
  children: ReactNode;
}

/** A page's body for signing: on a phone the pad takes all the room that is left. */
export function SignatureField({
  strokes,
  onChange,
  hint,
  saveLabel,
  onSave,
  ...field
}: SignatureFieldProps) {
  const [saving, runOnce] = useBusy();
  return (
    <div className={styles.field}>
      {/* A finger that signs up to the edge of the glass goes back on many phones. */}
      <UnsavedChangesGuard isDirty={() => strokes.length > 0} />
      {field.children}
      <div className={styles.pad}>
        <SignaturePad strokes={strokes} onChange={onChange} hint={hint} />
      </div>
      <div className={styles.actions}>
        <Button
          variant="outlined"
          startIcon={<IconRefresh />}
          disabled={saving || strokes.length === 0}
          onClick={() => onChange([])}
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
          {saving ? (field.busyLabel ?? saveLabel) : saveLabel}
        </Button>
      </div>
      {field.otherWay}
    </div>
  );
}
