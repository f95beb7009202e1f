/*
 * Asks for a new quantity of one sale line in a dialog and gives the answer back as a promise. The
 * field keeps the raw text, which is parsed anew on each render to decide whether it can be
 * submitted. Cancelling closes without a value, so the caller gets undefined.
 */
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import { parseMoneyText } from '#/kit/text/money';
import { formatDecimalTr } from '#/kit/text/numbers';
import type { LineItem } from '#/model/lineItem';

/** Undefined when it stays as it is. */
export const askSaleQuantity = (line: LineItem): Promise<number | undefined> =>
  openDialog(QuantityDialog, { line });

interface QuantityDialogProps {
  line: LineItem;
  close: (quantity?: number) => void;
}

function QuantityDialog({ line, close }: QuantityDialogProps) {
  // Kept as text rather than as a number, so that a half-typed entry such as "1," isn't rewritten
  // under the cursor.
  const [typed, setTyped] = useState(formatDecimalTr(line.miktar));
  // Unreadable text becomes 0 and so blocks submitting just as a typed 0 does.
  const quantity = parseMoneyText(typed) ?? 0;
  return (
    <FormDialog
      title={line.ad}
      submitLabel="Tamam"
      canSubmit={quantity > 0}
      onSubmit={() => close(quantity)}
      onCancel={() => close()}
    >
      <TextField
        label="Miktar"
        autoFocus
        fullWidth
        autoComplete="off"
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
        onFocus={({ target }) => target.select()}
        slotProps={{
          htmlInput: { inputMode: 'decimal' },
          input: { endAdornment: <InputAdornment position="end">{line.birim}</InputAdornment> },
        }}
      />
    </FormDialog>
  );
}
