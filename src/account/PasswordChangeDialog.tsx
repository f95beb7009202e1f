import Button from '@mui/material/Button';
import { useState } from 'react';
import { PasswordField } from '#/account/PasswordField';
import { changePassword } from '#/account/passwordChange';
import { useBusy } from '#/kit/controls/useBusy';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { Problem } from '#/kit/views/Problem';

export const openPasswordChange = () => openDialog(PasswordChangeDialog, {});

function PasswordChangeDialog({ close }: { close: () => void }) {
  const [current, setCurrent] = useState('');
  const [fresh, setFresh] = useState('');
  const [repeated, setRepeated] = useState('');
  const [hidden, setHidden] = useState(true);
  const [problem, setProblem] = useState<string>();
  const [busy, runOnce] = useBusy();
  const { isOpen } = usePage();
  const visibility = {
    hidden,
    onToggle: () => setHidden(!hidden),
    toggleLabel: hidden ? 'Şifreleri göster' : 'Şifreleri gizle',
  };

  async function submitPasswordChange() {
    setProblem(undefined);
    const failure = await changePassword(current, fresh, repeated);
    if (!isOpen()) return;
    if (failure) return setProblem(failure);
    close();
    showSnackMessage('Şifren değişti. Başka telefonda açık oturumun varsa orada yeniden gir.');
  }

  return (
    <DialogFrame
      title="Şifremi değiştir"
      onSubmit={() => runOnce(submitPasswordChange)}
      actions={
        <>
          <Button onClick={() => close()} disabled={busy}>
            Vazgeç
          </Button>
          <Button type="submit" variant="contained" disabled={busy}>
            {busy ? 'Değiştiriliyor…' : 'Değiştir'}
          </Button>
        </>
      }
    >
      <DialogColumn>
        <PasswordField
          label="Mevcut şifre"
          value={current}
          onChange={setCurrent}
          autoComplete="current-password"
          autoFocus
          {...visibility}
        />
        <PasswordField
          label="Yeni şifre"
          helperText="En az 8 karakter; harf ve rakam."
          value={fresh}
          onChange={setFresh}
          autoComplete="new-password"
          {...visibility}
        />
        <PasswordField
          label="Yeni şifre (tekrar)"
          value={repeated}
          onChange={setRepeated}
          autoComplete="off"
          {...visibility}
        />
        <Problem>{problem}</Problem>
      </DialogColumn>
    </DialogFrame>
  );
}
