import TextField from '@mui/material/TextField';
import { useState } from 'react';
import type { SessionState } from '#/account/SessionState';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { changeRequest, stillOpen } from '#/materials/depot/changeRequest';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { correctionAcceptedFields, correctionRefusedFields } from '#/model/materialRequestSteps';
import styles from './reason.module.css';

type Request = MaterialRequestRecord;

/** The delivery becomes what the technician says he got; that moves stock and vehicle. */
export function acceptCorrection({ repository }: SessionState, request: Request): void {
  changeRequest(repository, request, correctionAcceptedFields(request), 'Düzeltme');
  showSnackMessage('Düzeltme kabul edildi; zimmete yazıldı.');
}

/** The technician is asked once more, with a word of the depot. */
export async function refuseDeliveryCorrection(session: SessionState, request: Request): Promise<void> {
  const note = await openDialog(RefuseCorrectionDialog, {});
  const latest = note !== undefined && stillOpen(session.correctionRequests, request);
  if (!latest) return;
  changeRequest(session.repository, latest, correctionRefusedFields(note), 'Düzeltme');
  showSnackMessage('Usta teslimi yeniden kontrol edecek.');
}

function RefuseCorrectionDialog({ close }: { close: (note?: string) => void }) {
  const [note, setNote] = useState('');
  return (
    <FormDialog
      title="Düzeltme kabul edilmesin mi?"
      submitLabel="Kabul etme"
      onSubmit={() => close(note)}
      onCancel={() => close()}
    >
      <TextField
        className={styles.reason}
        label="Ustaya not"
        placeholder="Ör. 10 adet teslim edildi, kolide say."
        autoFocus
        fullWidth
        multiline
        maxRows={4}
        value={note}
        onChange={({ target }) => setNote(target.value)}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
      />
    </FormDialog>
  );
}
