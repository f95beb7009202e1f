import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { isTypedName, nameToType } from '#/account/admin/nameToType';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import type { BackupEntry } from '#/settings/backups/backupEntry';
import { backupMoment } from '#/settings/backups/backupTexts';
import styles from './confirmRestore.module.css';

interface Restoring {
  /** The account becomes what it was; otherwise only what is missing comes back. */
  whole: boolean;
  isDeleted: boolean;
  title: string;
  userName: string;
}

/** Whoever turns an account back has to type whose it is: everything entered since then goes. */
export async function confirmRestore(backup: BackupEntry, restoring: Restoring): Promise<boolean> {
  const moment = backupMoment(backup);
  if (restoring.whole) return (await openDialog(RevertDialog, { moment, ...restoring })) === true;
  if (restoring.isDeleted) {
    return confirmAction({
      title: 'Hesap geri gelsin mi?',
      text: `Hesap, çalışanları ve bütün kayıtları ${moment} yedeğinden geri gelir. Giriş hesabı yeniden açılır; şifresini sonra sen verirsin.`,
      yes: 'Geri getir',
      destructive: false,
    });
  }
  return confirmAction({
    title: 'Eksikler geri gelsin mi?',
    text: 'Bu yedekte olup şimdi olmayan kayıtlar (silinmiş müşteri, iş, kasa hareketi…) geri gelir. Şimdiki kayıtlara dokunulmaz. Önce şimdiki hâlin yedeği alınır.',
    yes: 'Geri getir',
    destructive: false,
  });
}

interface RevertDialogProps extends Restoring {
  moment: string;
  close: (confirmed?: boolean) => void;
}

function RevertDialog({ moment, title, userName, close }: RevertDialogProps) {
  const [typed, setTyped] = useState('');
  const wanted = nameToType(userName, title);
  const agrees = isTypedName(typed, wanted);
  return (
    <FormDialog
      title="Bu yedeğe dönülsün mü?"
      submitLabel="Bu yedeğe döndür"
      isDestructive
      canSubmit={agrees}
      onSubmit={() => close(true)}
      onCancel={() => close()}
    >
      <p className={styles.text}>
        Hesabın kayıtları (müşteri, iş, randevu, kasa, stok…) {moment} hâline döner. Bu yedekten sonra girilen
        kayıtlar silinir.
      </p>
      <p className={styles.note}>Önce şimdiki hâlin yedeği alınır; gerekirse ona geri dönülür.</p>
      <TextField
        label={userName.trim() ? 'Onay için kullanıcı adını yaz' : 'Onay için hesabın adını yaz'}
        placeholder={wanted}
        fullWidth
        autoComplete="off"
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
        slotProps={{ htmlInput: { autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false } }}
      />
    </FormDialog>
  );
}
