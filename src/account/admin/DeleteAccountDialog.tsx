import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { accountName } from '#/account/admin/accountTexts';
import { isTypedName, nameToType } from '#/account/admin/nameToType';
import { callFunction } from '#/data/cloudFunctions';
import { describeServerError } from '#/data/errorTexts';
import { useBusy } from '#/kit/controls/useBusy';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { isEmployeeUser, type UserRecord } from '#/model/user';
import styles from './DeleteAccountDialog.module.css';

/** True when the account is gone; `staffCount` are the sign-ins that go with a business. */
export async function confirmAccountDeletion(account: UserRecord, staffCount = 0): Promise<boolean> {
  if (!(await openDialog(DeleteAccountDialog, { account, staffCount }))) return false;
  showSnackMessage(`${accountName(account)} silindi.`);
  return true;
}

interface DeleteAccountDialogProps {
  account: UserRecord;
  staffCount: number;
  close: (deleted?: boolean) => void;
}

function DeleteAccountDialog({ account, staffCount, close }: DeleteAccountDialogProps) {
  const [typed, setTyped] = useState('');
  const [problem, setProblem] = useState<string>();
  const [busy, runOnce] = useBusy();
  useLeaveGuard({ holds: () => busy, refused: () => {} });
  const wanted = nameToType(account.kullaniciAdi, accountName(account)) || account.id;
  const agrees = isTypedName(typed, wanted);

  async function deleteForGood() {
    if (!agrees) return;
    setProblem(undefined);
    try {
      // A backup is made first, and everything of a business goes with it.
      await callFunction('hesapSil', { uid: account.id }, { seconds: 540 });
      close(true);
    } catch (error) {
      setProblem(describeServerError(error));
    }
  }

  return (
    <FormDialog
      title={`${accountName(account)} silinsin mi?`}
      submitLabel="Hesabı sil"
      isDestructive
      canSubmit={agrees}
      busy={busy}
      onSubmit={() => runOnce(deleteForGood)}
      onCancel={() => close()}
    >
      <p className={styles.text}>
        <b>{wanted}</b>: {whatGoes(account, staffCount)}
      </p>
      <p className={styles.warning}>
        Hesap hemen kapanır. Silmeden önce yedeği alınır; 12 ay içinde Kullanıcılar &gt; Yedekler'den geri
        getirilebilir.
      </p>
      <TextField
        label="Onay için kullanıcı adını yaz"
        placeholder={wanted}
        fullWidth
        autoComplete="off"
        value={typed}
        disabled={busy}
        onChange={({ target }) => setTyped(target.value)}
        error={problem !== undefined}
        helperText={problem}
        slotProps={{ htmlInput: { autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false } }}
      />
    </FormDialog>
  );
}

export function whatGoes(account: UserRecord, staffCount: number): string {
  if (isEmployeeUser(account)) {
    return 'Çalışanın giriş hesabı silinir ve ekipten düşer. Yaptığı işler işletmenin kayıtlarında kalır.';
  }
  const staff = staffCount > 0 ? ` ile ${staffCount} çalışan hesabı` : '';
  return `Giriş hesabı ve bütün kayıtları (müşteriler, cihazlar, işler, randevular, kasa, stok)${staff} silinir. Senin tahsilat defterin kalır.`;
}
