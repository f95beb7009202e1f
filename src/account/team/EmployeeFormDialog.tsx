import TextField from '@mui/material/TextField';
import { useState } from 'react';
import {
  type EmployeeFormProblems,
  type EmployeeFormValues,
  emptyEmployeeForm,
  tidyEmployeeForm,
  validateStaffForm,
} from '#/account/team/employeeForm';
import { UserNameField } from '#/kit/controls/UserNameField';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';

interface EmployeeFormQuestion {
  title: string;
  confirmLabel: string;
  /** Of the pass before, when the server refused the user name. */
  values?: EmployeeFormValues | undefined;
  userNameProblem?: string | undefined;
}

export const askEmployeeForm = (question: EmployeeFormQuestion): Promise<EmployeeFormValues | undefined> =>
  openDialog(EmployeeFormDialog, question);

interface EmployeeFormDialogProps extends EmployeeFormQuestion {
  close: (values?: EmployeeFormValues) => void;
}

function EmployeeFormDialog({
  title,
  confirmLabel,
  values = emptyEmployeeForm,
  userNameProblem,
  close,
}: EmployeeFormDialogProps) {
  const [typed, setTyped] = useState(values);
  const [problems, setProblems] = useState<EmployeeFormProblems>({ kullaniciAdi: userNameProblem });

  function type(field: keyof EmployeeFormValues, text: string) {
    setTyped((before) => ({ ...before, [field]: text }));
    setProblems((before) => ({ ...before, [field]: undefined }));
  }

  function confirm() {
    const found = validateStaffForm(typed);
    if (Object.keys(found).length) setProblems(found);
    else close(tidyEmployeeForm(typed));
  }

  const field = (name: keyof EmployeeFormValues, help?: string) => ({
    fullWidth: true,
    autoComplete: 'off',
    value: typed[name],
    onChange: ({ target }: { target: { value: string } }) => type(name, target.value),
    error: Boolean(problems[name]),
    helperText: problems[name] || help,
  });
  const words = { htmlInput: { autoCapitalize: 'words', enterKeyHint: 'next' } } as const;

  return (
    <FormDialog
      title={title}
      width={400}
      submitLabel={confirmLabel}
      onSubmit={confirm}
      onCancel={() => close()}
    >
      <DialogColumn>
        <TextField label="Ad" autoFocus={!userNameProblem} slotProps={words} {...field('ad')} />
        <TextField label="Soyad" slotProps={words} {...field('soyad')} />
        <TextField
          label="Telefon (isteğe bağlı)"
          type="tel"
          slotProps={{ htmlInput: { enterKeyHint: 'next' } }}
          {...field('tel', "Giriş bilgileri WhatsApp'la gönderilebilir.")}
        />
        <UserNameField
          value={typed.kullaniciAdi}
          onChanged={(text) => type('kullaniciAdi', text)}
          errorText={problems.kullaniciAdi}
          guidanceText="Boş bırakırsan ad ve soyaddan üretilir."
          enterKeyHint="done"
          autoFocus={Boolean(userNameProblem)}
        />
      </DialogColumn>
    </FormDialog>
  );
}
