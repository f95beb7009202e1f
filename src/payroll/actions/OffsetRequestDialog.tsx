import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { AmountField } from '#/cash/AmountField';
import { goToNextField } from '#/kit/controls/goToNextField';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { amountFieldText, enteredAmount, formatLira } from '#/kit/text/money';
import styles from '#/payroll/payrollDialog.module.css';

interface OffsetRequestDialogProps {
  name: string;
  /** The cash that he has: more can't be set off. */
  held: number;
  close: (request?: { amount: number; note: string }) => void;
}

export function OffsetRequestDialog({ name, held, close }: OffsetRequestDialogProps) {
  const [typed, setTyped] = useState(amountFieldText(held));
  const [note, setNote] = useState('');
  const amount = enteredAmount(typed);
  const problem = offsetProblem(amount, held);
  return (
    <DialogFrame
      title="Alacağından düşmeyi iste"
      onSubmit={() => !problem && close({ amount, note })}
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button type="submit" variant="contained" disabled={problem !== undefined}>
            İste
          </Button>
        </>
      }
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the fields inside are what takes the keys */}
      <div className={styles.fields} onKeyDown={goToNextField}>
        <p>
          {name} onaylarsa tutar alacağından düşer, nakit kasaya teslim edilmiş sayılır. Onaylamazsa düşülmez:
          ücretten kesinti çalışanın onayıyla olur.
        </p>
        <AmountField autoFocus label="Tutar" value={typed} onChange={setTyped} problem={problem} />
        <TextField
          label="Not (isteğe bağlı)"
          autoComplete="off"
          value={note}
          onChange={({ target }) => setNote(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 200 } }}
        />
      </div>
    </DialogFrame>
  );
}

function offsetProblem(amount: number, held: number): string | undefined {
  if (amount === 0) return 'Tutarı yaz.';
  return amount > held ? `Üzerindeki nakitten (${formatLira(held)}) fazla olamaz.` : undefined;
}
