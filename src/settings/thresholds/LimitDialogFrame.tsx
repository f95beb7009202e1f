import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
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
    <DialogFrame
      title={title}
      onSubmit={onSave}
      actions={
        <>
          <Button onClick={onCancel}>Vazgeç</Button>
          <Button type="submit" variant="contained">
            Kaydet
          </Button>
        </>
      }
    >
      <div className={styles.fields}>
        {children}
        <p className={styles.help}>{help}</p>
      </div>
    </DialogFrame>
  );
}
