/*
 * Asks for confirmation and a reason before a record is deleted for good, and gives the reason
 * back as a promise. The dialog itself deletes nothing: whoever awaits the answer does that. What
 * will go and what will stay is worded by recordDeletion, as is the test of the reason.
 */
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import {
  collectionKindLabel,
  type DeletionSearchResult,
  deletionConsequence,
  isReasonEnough,
} from '#/reports/audit/recordDeletion';
import styles from './askDeletionReason.module.css';

/** Tells what goes and asks why. Undefined when the person steps back. */
export const askDeletionReason = (record: DeletionSearchResult): Promise<string | undefined> =>
  openDialog(DeletionReasonDialog, { record });

interface DeletionReasonDialogProps {
  record: DeletionSearchResult;
  /**
   * Called with the reason on submit and without an argument on cancel, which gives the caller
   * undefined.
   */
  close: (reason?: string) => void;
}

function DeletionReasonDialog({ record, close }: DeletionReasonDialogProps) {
  const [reason, setReason] = useState('');
  // Worked out anew on every render, so the button follows the typing.
  const isEnough = isReasonEnough(reason);
  // The test and the returned value both use the trimmed text, while the limit of 300 counts the
  // characters as typed, spaces included.
  return (
    <FormDialog
      title={`${collectionKindLabel(record.kol)} kalıcı silinsin mi?`}
      submitLabel="Kalıcı sil"
      isDestructive
      canSubmit={isEnough}
      onSubmit={() => close(reason.trim())}
      onCancel={() => close()}
    >
      <p className={styles.record}>
        <b>{record.baslik}</b>
        {record.alt && <span>{record.alt}</span>}
      </p>
      <p className={styles.text}>{deletionConsequence(record)}</p>
      <p className={styles.warning}>
        Geri alınamaz; kopyası ve sebebi silme kayıtlarında kalır. Yalnız gerçekten yanlış açılan kayıt
        silinir; gerisi işletmede iptal edilir.
      </p>
      <TextField
        label="Silme sebebi"
        placeholder="Örn. yanlış hesaba açılmış"
        fullWidth
        value={reason}
        onChange={({ target }) => setReason(target.value)}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 300 } }}
      />
    </FormDialog>
  );
}
