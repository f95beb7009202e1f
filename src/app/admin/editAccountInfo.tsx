/*
 * Lets an administrator change an account's firm name and phone in a dialog, then saves both. The
 * dialog only gathers the values and passes them to close; the writing happens afterwards in the
 * function that opened it.
 */
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { updateUserDocument } from '#/account/admin/updateUserDocument';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import type { UserRecord } from '#/model/user';

type AccountInfo = Pick<UserRecord, 'firmaAdi' | 'firmaTel'>;

export async function editAccountInfo(account: UserRecord): Promise<void> {
  // Cancelling gives undefined, so nothing is written. A submit gives an object, which is truthy
  // even if both fields were emptied.
  const info = await openDialog(AccountInfoDialog, { account });
  if (info) await updateUserDocument(account.id, info, 'Kaydedildi.', 'Olmadı: ');
}

interface AccountInfoDialogProps {
  account: AccountInfo;
  close: (info?: AccountInfo) => void;
}

/**
 * The fields start from the account as it was on opening; later changes to the record don't reach
 * them. Both are trimmed on submit, so " Aksoy " is saved as "Aksoy".
 */
function AccountInfoDialog({ account, close }: AccountInfoDialogProps) {
  const [firmaAdi, setName] = useState(account.firmaAdi);
  const [firmaTel, setPhone] = useState(account.firmaTel);
  return (
    <FormDialog
      title="Bilgileri düzenle"
      width={400}
      submitLabel="Kaydet"
      onSubmit={() => close({ firmaAdi: firmaAdi.trim(), firmaTel: firmaTel.trim() })}
      onCancel={() => close()}
    >
      <DialogColumn>
        <TextField
          label="Firma adı"
          autoFocus
          autoComplete="off"
          value={firmaAdi}
          onChange={({ target }) => setName(target.value)}
        />
        <TextField
          label="Telefon"
          type="tel"
          autoComplete="off"
          value={firmaTel}
          onChange={({ target }) => setPhone(target.value)}
        />
      </DialogColumn>
    </FormDialog>
  );
}
