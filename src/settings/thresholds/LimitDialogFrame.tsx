import type { ReactNode } from 'react';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import styles from './LimitDialogFrame.module.css';

interface LimitDialogFrameProps {
  title: string;
  help: string;
  onSave: () => void;
  onCancel: () => void;
  children: ReactNode;
}

/** Fields, and below them what the limit does. */
export function LimitDialogFrame({ title, help, onSave, onCancel, children }: LimitDialogFrameProps) {
  return (
    <FormDialog title={title} submitLabel="Kaydet" onSubmit={onSave} onCancel={onCancel}>
      <DialogColumn>
        {children}
        <p className={styles.help}>{help}</p>
      </DialogColumn>
    </FormDialog>
  );
}
