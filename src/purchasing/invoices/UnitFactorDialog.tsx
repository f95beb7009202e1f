/*
 * Asks how many of the stock card's units are in one unit of the invoice line, and hands the
 * number to whoever opened the dialog. It converts nothing itself: the typed text stays a string
 * until submit, and only a positive number closes the dialog with a result.
 */
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { parseMoneyText } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { StockLineRecord } from '#/model/purchaseInvoice';
import type { StockCardRecord } from '#/model/stockCard';

interface UnitFactorDialogProps {
  line: StockLineRecord;
  card: StockCardRecord;
  /**
   * Called with the factor on submit and without one on cancel, so undefined means that nothing
   * was decided.
   */
  close: (factor?: number) => void;
}

/** The wholesaler counts boxes, the stock pieces. */
export function UnitFactorDialog({ line, card, close }: UnitFactorDialogProps) {
  const [typed, setTyped] = useState('');
  const [isWrong, setIsWrong] = useState(false);

  function convert() {
    const factor = parseMoneyText(typed);
    // Text that is no number gives null, and zero or less can't be a ratio; both keep the dialog
    // open with the hint. "100" for a box of a hundred pieces closes with 100.
    if (factor !== null && factor > 0) close(factor);
    else setIsWrong(true);
  }

  return (
    <FormDialog title="Birim farklı" onSubmit={convert} submitLabel="Çevir" onCancel={() => close()}>
      {`${line.ad}: faturada ${formatQuantityWithUnit(line.birim, line.miktar)} yazıyor; "${card.ad}" kartı ${card.birim} ile tutuluyor. Stoğa ve alış fiyatına kartın birimiyle girer.`}
      <TextField
        fullWidth
        autoFocus
        margin="normal"
        label={`1 ${line.birim} kaç ${card.birim}?`}
        autoComplete="off"
        value={typed}
        error={isWrong}
        helperText={isWrong && 'Sayıyla yaz (ör. 100).'}
        onChange={({ target }) => {
          // The hint belongs to the last attempt, so it goes with the next keystroke.
          setIsWrong(false);
          setTyped(target.value);
        }}
        slotProps={{
          htmlInput: { inputMode: 'decimal' },
          input: { endAdornment: <InputAdornment position="end">{card.birim}</InputAdornment> },
        }}
      />
    </FormDialog>
  );
}
