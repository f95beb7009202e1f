import Button from '@mui/material/Button';
import IconButton from '@mui/material/IconButton';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import Tooltip from '@mui/material/Tooltip';
import { useState } from 'react';
import { showCredentialsDialog } from '#/account/team/CredentialsDialog';
import { callFunction } from '#/data/cloudFunctions';
import { describeServerError } from '#/data/errorTexts';
import { useBusy } from '#/kit/controls/useBusy';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { randomCode8 } from '#/model/randomCode';
import { isEmployeeUser, type UserRecord } from '#/model/user';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './ResetPasswordDialog.module.css';

/** An administrator gives any account a new password and hands it over. */
export async function resetAccountPassword(account: UserRecord): Promise<void> {
  const password = await openDialog(ResetPasswordDialog, { account });
  if (password === undefined) return;
  const lines = [
    'Ortafel yeni giriş bilgilerin',
    `Kullanıcı adı: ${account.kullaniciAdi}`,
    `Şifre: ${password}`,
  ];
  await showCredentialsDialog(lines.join('\n'), 'Şifre sıfırlandı');
}

interface ResetPasswordDialogProps {
  account: UserRecord;
  close: (password?: string) => void;
}

function ResetPasswordDialog({ account, close }: ResetPasswordDialogProps) {
  const [password, setPassword] = useState(randomCode8);
  const [problem, setProblem] = useState<string>();
  const [busy, runOnce] = useBusy();
  useLeaveGuard({ holds: () => busy, refused: () => {} });
  const name = (isEmployeeUser(account) ? account.calisanAdi : account.firmaAdi) || account.kullaniciAdi;

  async function reset() {
    if (password.length < 6) return setProblem('Şifre en az 6 karakter olmalı.');
    setProblem(undefined);
    try {
      await callFunction('sifreSifirla', { uid: account.id, sifre: password });
      close(password);
    } catch (error) {
      setProblem(describeServerError(error));
    }
  }

  return (
    <DialogFrame
      title="Şifre sıfırla"
      onSubmit={() => runOnce(reset)}
      actions={
        <>
          <Button disabled={busy} onClick={() => close()}>
            Vazgeç
          </Button>
          <Button type="submit" variant="contained" loading={busy}>
            Sıfırla
          </Button>
        </>
      }
    >
      <p className={styles.text}>
        {name} ({account.kullaniciAdi}) için yeni şifre. Eski şifre çalışmaz; açık oturumlar bir saat içinde
        kapanır.
      </p>
      <TextField
        label="Yeni şifre"
        fullWidth
        autoComplete="off"
        value={password}
        disabled={busy}
        onChange={({ target }) => setPassword(target.value)}
        error={problem !== undefined}
        helperText={problem}
        slotProps={{
          htmlInput: { autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false },
          input: {
            endAdornment: (
              <InputAdornment position="end">
                <Tooltip title="Yeni şifre üret">
                  <IconButton edge="end" disabled={busy} onClick={() => setPassword(randomCode8())}>
                    <IconRefresh />
                  </IconButton>
                </Tooltip>
              </InputAdornment>
            ),
          },
        }}
      />
    </DialogFrame>
  );
}
