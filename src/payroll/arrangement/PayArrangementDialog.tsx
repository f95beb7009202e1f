import FormControlLabel from '@mui/material/FormControlLabel';
import InputAdornment from '@mui/material/InputAdornment';
import MenuItem from '@mui/material/MenuItem';
import Radio from '@mui/material/Radio';
import RadioGroup from '@mui/material/RadioGroup';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchSalaries } from '#/data/payrollQueries';
import { AmountField } from '#/kit/controls/AmountField';
import { OptionRow } from '#/kit/controls/OptionRow';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { searchKey } from '#/kit/text/turkish';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import {
  hasPerJobPay,
  isSalariedPayType,
  isSalaryPlusCommission,
  type PayScheme,
  paySchemes,
  type StaffPayProfile,
} from '#/model/payProfile';
import { hasSignInAccount } from '#/model/staffMovement';
import {
  changesPay,
  type PayArrangementForm,
  type PayArrangementQuestion,
  payArrangementFormOf,
  payProfileOf,
  validatePayArrangement,
} from '#/payroll/arrangement/payArrangementForm';
import ownStyles from './PayArrangementDialog.module.css';

const payDays = Array.from({ length: 28 }, (_, index) => index + 1);

export interface PayArrangementDialogProps extends PayArrangementQuestion {
  title?: string;
  cancelLabel?: string;
  /** Of everybody but who is just coming. */
  asksIfWorking?: boolean;
  close: (profile?: StaffPayProfile) => void;
}

export function PayArrangementDialog({
  close,
  title,
  cancelLabel,
  asksIfWorking,
  ...question
}: PayArrangementDialogProps) {
  const { name, asksName } = question;
  const [form, setForm] = useState(() => payArrangementFormOf(question));
  const [problem, setProblem] = useState<string>();
  const { isletme } = useBusiness();
  // What a job earns is written by the list of a team, which others don't have.
  const schemes = paySchemes.filter(
    ({ key }) => isletme || !hasPerJobPay(key) || key === question.stored?.sekil,
  );
  const isLeaving = question.stored?.aktif !== false && !form.worksHere;
  function edit(changes: Partial<PayArrangementForm>) {
    setForm({ ...form, ...changes });
    setProblem(undefined);
  }

  function save() {
    const found = validatePayArrangement(form, asksName);
    if (found) setProblem(found);
    else close(payProfileOf(form, question));
  }

  return (
    <FormDialog
      title={title ?? (name ? `${name} · ücret` : 'Kişi ekle')}
      submitLabel="Kaydet"
      cancelLabel={cancelLabel}
      onSubmit={save}
      onCancel={() => close()}
    >
      <DialogColumn>
        {asksName && (
          <TextField
            autoFocus
            label="Adı soyadı"
            helperText="Uygulamada hesabı olmayan çalışan için"
            autoComplete="off"
            value={form.name}
            onChange={({ target }) => edit({ name: target.value })}
            slotProps={{ htmlInput: { autoCapitalize: 'words', maxLength: 80 } }}
          />
        )}
        {!asksIfWorking && !asksName && <PaidAlreadyNote name={name} />}
        <Note>Seçilen şekle göre carisine her ay ne yazılacağı belli olur.</Note>
        <RadioGroup
          aria-label="Ücret şekli"
          value={form.scheme}
          onChange={(_, scheme) => edit({ scheme: scheme as PayScheme })}
        >
          {schemes.map(({ key, label, description }) => (
            <FormControlLabel
              key={key}
              value={key}
              control={<Radio />}
              label={
                <span className={ownStyles.scheme}>
                  {label}
                  <small>{description}</small>
                </span>
              }
            />
          ))}
        </RadioGroup>
        <SchemeFields form={form} edit={edit} />
        {asksIfWorking && (
          <OptionRow
            kind="switch"
            label="Çalışıyor"
            detail="Ayrıldıysa kapat; carisi kalır"
            on={form.worksHere}
            onChanged={(worksHere) => edit({ worksHere })}
          />
        )}
        {isLeaving && isSalariedPayType(form.scheme) && (
          <Note>Son ayının maaşı yazılmadıysa önce onu yaz: ayrılana maaş yazılmaz.</Note>
        )}
        {changesPay(form, question) && (
          <Note>Yazılmamış maaş, prim ya da hak ediş varsa önce onu yaz: değişiklik onu da etkiler.</Note>
        )}
        <Problem>{problem}</Problem>
      </DialogColumn>
    </FormDialog>
  );
}

/** Who worked without a sign-in and gets one would be paid twice. */
function PaidAlreadyNote({ name }: { name: string }) {
  const { value: profiles = [] } = useQuery(watchSalaries);
  const isPaid = profiles.some(
    ({ id, ad, aktif }) => aktif && !hasSignInAccount(id) && searchKey(ad) === searchKey(name),
  );
  return isPaid && <Note>Personel'de hesapsız kaydı var; orada "Çalışıyor"u kapat.</Note>;
}

interface SchemeFieldsProps {
  form: PayArrangementForm;
  edit: (changes: Partial<PayArrangementForm>) => void;
}

function SchemeFields({ form: { scheme, salary, payDay, commissionRate }, edit }: SchemeFieldsProps) {
  const { isletme } = useBusiness();
  return (
    <>
      {isSalariedPayType(scheme) && (
        <>
          <AmountField label="Aylık net maaş" value={salary} onChange={(typed) => edit({ salary: typed })} />
          <TextField
            select
            label="Maaş günü"
            value={payDay}
            onChange={({ target }) => edit({ payDay: Number(target.value) })}
          >
            {payDays.map((day) => (
              <MenuItem key={day} value={day}>
                Ayın {day}. günü
              </MenuItem>
            ))}
          </TextField>
        </>
      )}
      {isSalaryPlusCommission(scheme) && (
        <TextField
          label="Satış primi oranı (isteğe bağlı)"
          helperText={isletme ? 'Boş: firmanın prim kuralı' : 'Boş: prim yazılmaz'}
          autoComplete="off"
          value={commissionRate}
          onChange={({ target }) => edit({ commissionRate: target.value })}
          slotProps={{
            htmlInput: { inputMode: 'decimal' },
            input: { startAdornment: <InputAdornment position="start">%</InputAdornment> },
          }}
        />
      )}
      {scheme && hasPerJobPay(scheme) && (
        <Note>İş başı hak edişi iş bitince Hak ediş tarifesinden yazılır.</Note>
      )}
    </>
  );
}
