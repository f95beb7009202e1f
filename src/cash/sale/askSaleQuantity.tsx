import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { formatDecimalTr, parseQuantityText } from '#/kit/text/numbers';
import type { LineItem } from '#/model/lineItem';

/** Undefined when it stays as it is, or nothing that can be sold was typed. */
export async function askSaleQuantity(line: LineItem): Promise<number | undefined> {
  const quantity = await openDialog(QuantityDialog, { line });
  return quantity && quantity > 0 ? quantity : undefined;
}

interface QuantityDialogProps {
  line: LineItem;
  close: (quantity?: number) => void;
}

function QuantityDialog({ line, close }: QuantityDialogProps) {
  const [typed, setTyped] = useState(formatDecimalTr(line.miktar));
  return (
    <DialogFrame
      title={line.ad}
      onSubmit={() => close(parseQuantityText(typed) ?? undefined)}
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button type="submit" variant="contained">
            Tamam
          </Button>
        </>
      }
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
    </DialogFrame>
  );
}
