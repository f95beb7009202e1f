import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { accountName } from '#/account/admin/accountTexts';
import { newStaffWrites } from '#/account/admin/accountWrites';
import {
  createStaffSignIn,
  tryUserNameVariants,
  UserNameTakenError,
} from '#/account/admin/createStaffSignIn';
import { showCredentialsDialog } from '#/account/team/CredentialsDialog';
import { credentialsText } from '#/account/team/credentialsText';
import { NewPasswordField } from '#/account/team/NewPasswordField';
import { cloudFailure } from '#/data/cloudFailure';
import { commitCounted } from '#/data/pendingWrites';
import { UserNameField } from '#/kit/controls/UserNameField';
import { useBusy } from '#/kit/controls/useBusy';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { Problem } from '#/kit/views/Problem';
import { randomCode8 } from '#/model/randomCode';
import type { UserRecord } from '#/model/user';
import { normalizeUserName, userNameFromPersonName, userNameProblem } from '#/model/userName';

/** An administrator opens a sign-in for somebody in a business, and hands it over. */
export async function openAddStaffDialog(business: UserRecord): Promise<void> {
  const credentials = await openDialog(AddStaffDialog, { business });
  if (credentials) await showCredentialsDialog(credentials);
}

interface AddStaffDialogProps {
  business: UserRecord;
  close: (credentials?: string) => void;
}

function AddStaffDialog({ business, close }: AddStaffDialogProps) {
  const [name, setName] = useState('');
  const [userName, setUserName] = useState('');
  const [password, setPassword] = useState(randomCode8);
  const [nameProblem, setNameProblem] = useState<string>();
  const [problem, setProblem] = useState<string>();
  const [busy, runOnce] = useBusy();
  useLeaveGuard({ holds: () => busy, refused: () => {} });

  const createStaffAccount = (candidate: string) =>
    createStaffSignIn(candidate, password, (uid) =>
      commitCounted(newStaffWrites(uid, { name, userName: candidate, businessId: business.id })),
    );

  async function openAccount() {
    const chosen = normalizeUserName(userName);
    const found = userNameProblem(chosen);
    setNameProblem(undefined);
    setProblem(undefined);
    if (!name.trim()) return setProblem('Çalışanın adını yaz.');
    if (found) return setNameProblem(found);
    if (password.length < 6) return setProblem('Şifre en az 6 karakter olmalı.');
    try {
      if (chosen) await createStaffAccount(chosen);
      const used = chosen || (await tryUserNameVariants(userNameFromPersonName(name), createStaffAccount));
      close(credentialsText({ name, businessName: accountName(business), userName: used, password }));
    } catch (error) {
      if (error instanceof UserNameTakenError) return setNameProblem('Bu kullanıcı adı alınmış.');
      const failure = cloudFailure(error);
      console.error('Çalışan hesabı açılamadı: ', failure ? `${failure.code} ${failure.message}` : error);
      setProblem('Hesap açılamadı; internet bağlantını kontrol edip yeniden dene.');
    }
  }

  return (
    <FormDialog
      title="Çalışan ekle"
      width={400}
      submitLabel="Aç"
      busy={busy}
      onSubmit={() => runOnce(openAccount)}
      onCancel={() => close()}
    >
      <DialogColumn>
        <TextField
          label="Adı"
          placeholder="Örn. Deniz"
          fullWidth
          autoFocus
          autoComplete="off"
          value={name}
          onChange={({ target }) => setName(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'words', enterKeyHint: 'next' } }}
        />
        <UserNameField
          value={userName}
          onChanged={(typed) => {
            setUserName(typed);
            setNameProblem(undefined);
          }}
          errorText={nameProblem}
          guidanceText="Boş bırakırsan addan üretilir."
        />
        <NewPasswordField label="Şifre" value={password} disabled={busy} onChanged={setPassword} />
        <Problem>{problem}</Problem>
      </DialogColumn>
    </FormDialog>
  );
}
