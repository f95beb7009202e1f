import { useState } from 'react';
import { accountName } from '#/account/admin/accountTexts';
import { showCredentialsDialog } from '#/account/team/CredentialsDialog';
import { NewPasswordField } from '#/account/team/NewPasswordField';
import { callFunction } from '#/data/cloudFunctions';
import { describeServerError } from '#/data/errorTexts';
import { useBusy } from '#/kit/controls/useBusy';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { randomCode8 } from '#/model/randomCode';
import type { UserRecord } from '#/model/user';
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
    <FormDialog
      title="Şifre sıfırla"
      submitLabel="Sıfırla"
      busy={busy}
      onSubmit={() => runOnce(reset)}
      onCancel={() => close()}
    >
      <p className={styles.text}>
        {accountName(account)} ({account.kullaniciAdi}) için yeni şifre. Eski şifre çalışmaz; açık oturumlar
        bir saat içinde kapanır.
      </p>
      <NewPasswordField
        label="Yeni şifre"
        value={password}
        disabled={busy}
        onChanged={setPassword}
        error={problem !== undefined}
        helperText={problem}
      />
    </FormDialog>
  );
}
