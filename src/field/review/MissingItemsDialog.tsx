import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';

interface MissingItemsDialogProps {
  /** What is often missing in this trade. */
  example: string;
  /** One text for each thing that is missing. */
  close: (missing?: string[]) => void;
}

export function MissingItemsDialog({ example, close }: MissingItemsDialogProps) {
  const [typed, setTyped] = useState('');
  return (
    <DialogFrame
      title="Eksikleri yaz"
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button variant="contained" disabled={typed.trim() === ''} onClick={() => close(typed.split('\n'))}>
            Ustaya gönder
          </Button>
        </>
      }
    >
      <UnsavedChangesGuard isDirty={() => typed.trim() !== ''} />
      <TextField
        label="Her satıra bir eksik"
        placeholder={example}
        autoFocus
        fullWidth
        multiline
        minRows={3}
        maxRows={8}
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        style={{ marginTop: 6 }}
      />
    </DialogFrame>
  );
}
