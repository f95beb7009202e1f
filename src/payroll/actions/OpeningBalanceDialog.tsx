import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { AmountField } from '#/cash/AmountField';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { goToNextField } from '#/kit/controls/goToNextField';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { enteredAmount } from '#/kit/text/money';
import styles from '#/payroll/payrollDialog.module.css';

const owedToMember = 'Çalışanın alacağı';
const owedByMember = 'Çalışanın borcu';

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
  const [side, setSide] = useState(owedToMember);
  const [typed, setTyped] = useState('');
  const [note, setNote] = useState('');
  const amount = enteredAmount(typed);
  return (
    <DialogFrame
      title={`${name} · açılış bakiyesi`}
      onSubmit={() => amount > 0 && close({ amount, isOwedToMember: side === owedToMember, note })}
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button type="submit" variant="contained" disabled={amount === 0}>
            Yaz
          </Button>
        </>
      }
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the fields inside are what takes the keys */}
      <div className={styles.fields} onKeyDown={goToNextField}>
        <p>Cari tutulmaya başlamadan önceki dönemden kalan alacak ya da borç.</p>
        <ChoiceChipGroup
          label="Kimin?"
          options={[owedToMember, owedByMember]}
          selected={new Set([side])}
          keepOneSelected
          onChanged={([chosen]) => setSide(chosen!)}
        />
        <AmountField autoFocus label="Tutar" value={typed} onChange={setTyped} />
        <TextField
          label="Not"
          placeholder="Ör. kasım sonu defterdeki bakiye"
          autoComplete="off"
          value={note}
          onChange={({ target }) => setNote(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 120 } }}
        />
      </div>
    </DialogFrame>
  );
}
