import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { AmountField } from '#/kit/controls/AmountField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { pickDate } from '#/kit/dialogs/pickDate';
import { addDays, atTime, isSameDay, momentAt } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { amountFieldText, enteredAmount } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';
import type { PaidPerson } from '#/payroll/actions/staffEntry';
import {
  needsReceipt,
  type PaymentMethod,
  paymentMethods,
  type StaffPayment,
} from '#/payroll/payment/staffPaymentWrites';
import styles from '#/payroll/payrollDialog.module.css';
import IconCalendar from '~icons/ic/outline-calendar-month';

interface StaffPaymentDialogProps {
  person: PaidPerson;
  isAdvance: boolean;
  proposed: number;
  close: (payment?: StaffPayment) => void;
}

export function StaffPaymentDialog({ person, isAdvance, proposed, close }: StaffPaymentDialogProps) {
  const [typed, setTyped] = useState(amountFieldText(Math.max(proposed, 0)));
  const [method, setMethod] = useState<PaymentMethod>('Havale');
  /** Undefined: now. */
  const [day, setDay] = useState<Date>();
  const [note, setNote] = useState('');
  const amount = enteredAmount(typed);
  const business = useBusiness();

  async function chooseDay() {
    const now = new Date();
    const chosen = await pickDate({ first: momentAt(2024, 1), initial: day ?? now, last: addDays(now, 7) });
    if (chosen) setDay(isSameDay(chosen, now) ? undefined : atTime(chosen, 12));
  }

  return (
    <FormDialog
      title={`${person.name} · ${isAdvance ? 'avans' : 'ödeme'}`}
      submitLabel={isAdvance ? 'Avans verdim' : 'Ödedim'}
      canSubmit={amount > 0}
      onSubmit={() => close({ isAdvance, amount, method, date: day ?? new Date(), note })}
      onCancel={() => close()}
    >
      <DialogColumn>
        {isAdvance && <Note>Avans bakiyeyi eksiye indirir; sonraki maaştan ve hak edişten düşer.</Note>}
        <AmountField
          autoFocus
          label="Tutar"
          value={typed}
          onChange={setTyped}
          hint={amount === 0 ? 'Tutarı yaz.' : undefined}
        />
        <SingleChoice label="Nasıl ödendi?" options={paymentMethods} value={method} onChosen={setMethod} />
        {needsReceipt(business, person.uid, method) && <Note>{person.name} uygulamadan "Aldım" der.</Note>}
        <Button className={styles.day} color="inherit" startIcon={<IconCalendar />} onClick={chooseDay}>
          Ödeme günü {formatDateLong(day ?? new Date())}
        </Button>
        <TextField
          label="Not (isteğe bağlı)"
          placeholder={isAdvance ? 'Ör. bayram öncesi' : 'Ör. kasım maaşı'}
          autoComplete="off"
          value={note}
          onChange={({ target }) => setNote(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 200 } }}
        />
        <Note>Kasaya "Personel" gideri yazılır.</Note>
      </DialogColumn>
    </FormDialog>
  );
}
