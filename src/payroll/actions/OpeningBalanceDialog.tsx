import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { AmountField } from '#/kit/controls/AmountField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { enteredAmount } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';

const sides = [
  { key: true, label: 'Çalışanın alacağı' },
  { key: false, label: 'Çalışanın borcu' },
];

interface OpeningBalance {
  amount: number;
  isOwedToMember: boolean;
  note: string;
}

interface OpeningBalanceDialogProps {
  name: string;
  close: (opening?: OpeningBalance) => void;
}

export function OpeningBalanceDialog({ name, close }: OpeningBalanceDialogProps) {
  const [isOwedToMember, setIsOwedToMember] = useState(true);
  const [typed, setTyped] = useState('');
  const [note, setNote] = useState('');
  const amount = enteredAmount(typed);
  return (
    <FormDialog
      title={`${name} · açılış bakiyesi`}
      submitLabel="Yaz"
      canSubmit={amount > 0}
      onSubmit={() => close({ amount, isOwedToMember, note })}
      onCancel={() => close()}
    >
      <DialogColumn>
        <Note>Cari tutulmaya başlamadan önceki dönemden kalan alacak ya da borç.</Note>
        <SingleChoice label="Kimin?" options={sides} value={isOwedToMember} onChosen={setIsOwedToMember} />
        <AmountField autoFocus label="Tutar" value={typed} onChange={setTyped} />
        <TextField
          label="Not"
          placeholder="Ör. kasım sonu defterdeki bakiye"
          autoComplete="off"
          value={note}
          onChange={({ target }) => setNote(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 120 } }}
        />
      </DialogColumn>
    </FormDialog>
  );
}
