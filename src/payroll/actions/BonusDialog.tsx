import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { AmountField } from '#/kit/controls/AmountField';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { enteredAmount } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';
import styles from '#/payroll/payrollDialog.module.css';

const usualReasons = ['Performans primi', 'Bayram primi', 'İkramiye'];

interface BonusDialogProps {
  name: string;
  close: (bonus?: { amount: number; description: string }) => void;
}

export function BonusDialog({ name, close }: BonusDialogProps) {
  const [typed, setTyped] = useState('');
  const [description, setDescription] = useState(usualReasons[0]!);
  const amount = enteredAmount(typed);
  return (
    <FormDialog
      title={`${name} · prim`}
      submitLabel="Yaz"
      canSubmit={amount > 0}
      onSubmit={() => close({ amount, description })}
      onCancel={() => close()}
    >
      <DialogColumn>
        <Note>Carisine hak edilen olarak yazılır; ödemesi ayrıca yapılır.</Note>
        <AmountField autoFocus label="Tutar" value={typed} onChange={setTyped} />
        <div className={styles.suggestions}>
          {usualReasons.map((reason) => (
            <Button key={reason} onClick={() => setDescription(reason)}>
              {reason}
            </Button>
          ))}
        </div>
        <TextField
          label="Açıklama"
          autoComplete="off"
          value={description}
          onChange={({ target }) => setDescription(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 80 } }}
        />
      </DialogColumn>
    </FormDialog>
  );
}
