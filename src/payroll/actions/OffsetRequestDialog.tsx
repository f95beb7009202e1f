import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { AmountField } from '#/kit/controls/AmountField';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { amountFieldText, enteredAmount, formatLira } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';

interface OffsetRequestDialogProps {
  name: string;
  /** The cash that he has and didn't offer to the office: more can't be set off. */
  free: number;
  close: (request?: { amount: number; note: string }) => void;
}

export function OffsetRequestDialog({ name, free, close }: OffsetRequestDialogProps) {
  const [typed, setTyped] = useState(amountFieldText(free));
  const [note, setNote] = useState('');
  const amount = enteredAmount(typed);
  const problem = offsetProblem(amount, free);
  return (
    <FormDialog
      title="Alacağından düşmeyi iste"
      submitLabel="İste"
      canSubmit={!problem}
      onSubmit={() => close({ amount, note })}
      onCancel={() => close()}
    >
      <DialogColumn>
        <Note>
          {name} onaylarsa tutar alacağından düşer, nakit kasaya teslim edilmiş sayılır. Onaylamazsa düşülmez:
          ücretten kesinti çalışanın onayıyla olur.
        </Note>
        <AmountField autoFocus label="Tutar" value={typed} onChange={setTyped} problem={problem} />
        <TextField
          label="Not (isteğe bağlı)"
          autoComplete="off"
          value={note}
          onChange={({ target }) => setNote(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 200 } }}
        />
      </DialogColumn>
    </FormDialog>
  );
}

function offsetProblem(amount: number, free: number): string | undefined {
  if (amount === 0) return 'Tutarı yaz.';
  return amount > free ? `Üzerindeki nakitten (${formatLira(free)}) fazla olamaz.` : undefined;
}
