/*
 * Asks for a new quantity of one sale line in a small dialog and returns it as a number. The
 * dialog parses the text and closes with the result; the function around it then drops what cannot
 * be sold, so callers see either a positive number or undefined.
 */
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import { formatDecimalTr, parseQuantityText } from '#/kit/text/numbers';
import type { LineItem } from '#/model/lineItem';

/** Undefined when it stays as it is, or nothing that can be sold was typed. */
export async function askSaleQuantity(line: LineItem): Promise<number | undefined> {
  const quantity = await openDialog(QuantityDialog, { line });
  // Cancelling, unreadable text, 0 and negative numbers all end as undefined.
  return quantity && quantity > 0 ? quantity : undefined;
}

interface QuantityDialogProps {
  line: LineItem;
  /**
   * Called without a quantity when the dialog is cancelled.
   */
  close: (quantity?: number) => void;
}

function QuantityDialog({ line, close }: QuantityDialogProps) {
  // Kept as text while typing, so that an unfinished decimal is not altered; it is parsed on
  // submit.
  const [typed, setTyped] = useState(formatDecimalTr(line.miktar));
  return (
    <FormDialog
      title={line.ad}
      submitLabel="Tamam"
      onSubmit={() => close(parseQuantityText(typed) ?? undefined)}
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
