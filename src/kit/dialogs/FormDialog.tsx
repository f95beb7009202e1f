import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';

interface FormDialogProps {
  title: string;
  submitLabel: string;
  cancelLabel?: string | undefined;
  /** False while something is still missing. */
  canSubmit?: boolean;
  isDestructive?: boolean | undefined;
  /** What was sent is being waited for. */
  busy?: boolean;
  onSubmit: () => unknown;
  onCancel: () => void;
  /** The greatest width. */
  width?: number;
  children: ReactNode;
}

/** A few fields that are given up or sent. Open it with `openDialog`. */
export function FormDialog(form: FormDialogProps) {
  const { submitLabel, canSubmit = true, isDestructive, busy = false, onSubmit, onCancel } = form;
  return (
    <DialogFrame
      title={form.title}
      width={form.width}
      onSubmit={() => canSubmit && onSubmit()}
      actions={
        <>
          <Button disabled={busy} onClick={onCancel}>
            {form.cancelLabel ?? 'Vazgeç'}
          </Button>
          <Button
            type="submit"
            variant="contained"
            color={isDestructive ? 'error' : 'primary'}
            disabled={!canSubmit}
            loading={busy}
          >
            {submitLabel}
          </Button>
        </>
      }
    >
      {form.children}
    </DialogFrame>
  );
}
