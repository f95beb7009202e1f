import Chip from '@mui/material/Chip';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { cancelledAppointmentText } from '#/jobs/cancelledAppointmentText';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import styles from './AppointmentCancelDialog.module.css';

const usualReasons = ['Müşteri vazgeçti', 'Müşteriye ulaşılamadı', 'Yanlış kayıt'];

/** Why a visit or sales meeting is cancelled. Undefined when it isn't. */
export const askCancelReason = (appointment: AppointmentRecord): Promise<string | undefined> =>
  openDialog(AppointmentCancelDialog, { appointment });

interface AppointmentCancelDialogProps {
  appointment: AppointmentRecord;
  close: (reason?: string) => void;
}

function AppointmentCancelDialog({ appointment, close }: AppointmentCancelDialogProps) {
  const [typed, setTyped] = useState('');
  const reason = typed.trim();
  return (
    <FormDialog
      title={`${appointment.tur === 'gorusme' ? 'Görüşme' : 'Randevu'} iptal edilsin mi?`}
      submitLabel="İptal et"
      isDestructive
      canSubmit={reason !== ''}
      onSubmit={() => close(reason)}
      onCancel={() => close()}
    >
      <p className={styles.summary}>{cancelledAppointmentText(appointment)}</p>
      <TextField
        label="İptal sebebi"
        fullWidth
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 200 } }}
      />
      <div className={styles.reasons}>
        {usualReasons.map((usual) => (
          <Chip key={usual} label={usual} onClick={() => setTyped(usual)} />
        ))}
      </div>
    </FormDialog>
  );
}
