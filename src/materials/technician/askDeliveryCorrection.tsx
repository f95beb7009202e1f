import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { formatDecimalTr, formatQuantityAndUnit } from '#/kit/text/numbers';
import type { MaterialLine } from '#/model/materialLine';
import styles from './askDeliveryCorrection.module.css';

interface TypedCorrection {
  /** By line, as typed. */
  quantities: string[];
  note: string;
}

/** What really came. Undefined when the sheet was left. */
export const askDeliveryCorrection = (lines: readonly MaterialLine[]): Promise<TypedCorrection | undefined> =>
  openDialog(MaterialCorrectionSheet, { lines });

interface MaterialCorrectionSheetProps {
  lines: readonly MaterialLine[];
  close: (typed?: TypedCorrection) => void;
}

function MaterialCorrectionSheet({ lines, close }: MaterialCorrectionSheetProps) {
  const [delivered] = useState(() => lines.map(({ miktar }) => formatDecimalTr(miktar)));
  const [quantities, setQuantities] = useState(delivered);
  const [note, setNote] = useState('');
  return (
    <SheetFrame
      title="Teslimde düzeltme"
      onSubmit={() => close({ quantities, note })}
      actions={
        <Button type="submit" variant="contained" fullWidth>
          Düzeltme iste
        </Button>
      }
    >
      <UnsavedChangesGuard isDirty={() => quantities !== delivered || note.trim() !== ''} />
      <div className={styles.form}>
        <p className={styles.explanation}>
          Gerçekte aldığın miktarı yaz. Depo kabul ederse aracına bu yazılır.
        </p>
        {lines.map((line, row) => (
          <div key={`${line.stokId ?? line.ad} ${row}`} className={styles.line}>
            <span>
              {line.ad}
              <small>Depo: {formatQuantityAndUnit(line.miktar, line.birim)}</small>
            </span>
            <TextField
              size="small"
              label="Aldığın"
              value={quantities[row]}
              autoComplete="off"
              onChange={({ target }) =>
                setQuantities((before) =>
                  before.map((typed, index) => (index === row ? target.value : typed)),
                )
              }
              slotProps={{
                htmlInput: { inputMode: 'decimal', 'aria-label': `${line.ad}: aldığın` },
                input: line.birim
                  ? { endAdornment: <InputAdornment position="end">{line.birim}</InputAdornment> }
                  : undefined,
              }}
            />
          </div>
        ))}
        <TextField
          label="Ne yanlış?"
          placeholder="Ör. Petek 10 değil 1 adet verildi."
          multiline
          maxRows={4}
          value={note}
          onChange={({ target }) => setNote(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
      </div>
    </SheetFrame>
  );
}
