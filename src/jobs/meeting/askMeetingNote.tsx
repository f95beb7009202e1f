import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { isSalesRepresentative } from '#/model/user';

/** The text as it was left; undefined when nothing is to be written. */
export const askMeetingNote = (note: string, confirmLabel: string): Promise<string | undefined> =>
  openDialog(MeetingNoteDialog, { note, confirmLabel });

interface MeetingNoteDialogProps {
  note: string;
  confirmLabel: string;
  close: (note?: string) => void;
}

function MeetingNoteDialog({ note, confirmLabel, close }: MeetingNoteDialogProps) {
  const [typed, setTyped] = useState(note);
  const isForHimself = isSalesRepresentative(useBusiness());
  return (
    <FormDialog
      title="Görüşme / keşif notu"
      submitLabel={confirmLabel}
      onSubmit={() => close(typed)}
      onCancel={() => close()}
    >
      <UnsavedChangesGuard isDirty={() => typed.trim() !== note.trim()} />
      <TextField
        fullWidth
        multiline
        minRows={3}
        maxRows={8}
        autoFocus
        placeholder={
          isForHimself
            ? 'Ne konuşuldu, ölçüler, gereken malzeme (isteğe bağlı). Müşteri görmez.'
            : 'Ne yapılacak, ölçüler, gereken malzeme (isteğe bağlı). Teklifte ve ustanın işinde görünür.'
        }
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
        slotProps={{ htmlInput: { 'aria-label': 'Görüşme / keşif notu', autoCapitalize: 'sentences' } }}
      />
    </FormDialog>
  );
}
