import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { callFunction } from '#/data/cloudFunctions';
import { callableErrorText } from '#/data/errorTexts';
import { useBusy } from '#/kit/controls/useBusy';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';

const example = 'bilgi@firma.example';

const isValidAccountEmail = (text: string) =>
  text.trim().length <= 100 && /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(text.trim());

export const changeCompanyEmail = (current: string) => openDialog(CompanyEmailDialog, { current });

function CompanyEmailDialog({ current, close }: { current: string; close: () => void }) {
  const [typed, setTyped] = useState(current);
  const [problem, setProblem] = useState<string>();
  const [isSaving, runOnce] = useBusy();
  useLeaveGuard({ holds: () => isSaving, refused: () => {} });

  async function saveSetupEmail() {
    if (!isValidAccountEmail(typed)) return setProblem(`E-posta adresi geçersiz; ör. ${example}.`);
    const address = typed.trim().toLowerCase();
    if (address === current) return close();
    try {
      await callFunction('kurulumEpostasi', { eposta: address });
      close();
      showSnackMessage('E-posta kaydedildi.');
    } catch (error) {
      setProblem(callableErrorText(error));
    }
  }

  return (
    <FormDialog
      title="Firma e-postası"
      submitLabel="Kaydet"
      busy={isSaving}
      onSubmit={() => runOnce(saveSetupEmail)}
      onCancel={() => close()}
    >
      <TextField
        autoFocus
        fullWidth
        margin="dense"
        label="E-posta"
        type="email"
        placeholder={example}
        value={typed}
        onChange={(event) => {
          setTyped(event.target.value);
          setProblem(undefined);
        }}
        error={problem !== undefined}
        helperText={problem}
        slotProps={{ htmlInput: { autoComplete: 'email', enterKeyHint: 'done' } }}
      />
    </FormDialog>
  );
}
