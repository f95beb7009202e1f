import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import styles from './SecondFactorDialog.module.css';

interface SecondFactorDialogProps {
  problem: string | undefined;
  close: (code?: string) => void;
}

/** Undefined when the person gives up. */
export const askSecondFactor = (problem: string | undefined): Promise<string | undefined> =>
  openDialog(SecondFactorDialog, { problem });

function SecondFactorDialog({ problem, close }: SecondFactorDialogProps) {
  const [code, setCode] = useState('');
  // A tap beside the dialog while looking for the other application must not end the sign-in.
  useLeaveGuard({ holds: () => true, refused: () => {} });
  const confirm = () => code.length === 6 && close(code);

  return (
    <FormDialog
      title="İki adımlı doğrulama"
      submitLabel="Doğrula"
      onSubmit={confirm}
      onCancel={() => close()}
    >
      <p className={styles.text}>
        Telefonundaki doğrulama uygulamasında (Google Authenticator) Ortafel için görünen 6 haneli kodu yaz.
      </p>
      <TextField
        className={styles.code}
        fullWidth
        autoFocus
        value={code}
        onChange={(event) => setCode(event.target.value.replace(/\D/g, '').slice(0, 6))}
        placeholder="000000"
        error={problem !== undefined}
        helperText={problem}
        slotProps={{
          htmlInput: { 'aria-label': 'Doğrulama kodu', inputMode: 'numeric', autoComplete: 'one-time-code' },
        }}
      />
    </FormDialog>
  );
}
