/*
 * Opens a sheet with the delivered quantities filled in, and resolves to the raw texts and the
 * note once it is submitted. Nothing is interpreted or sent here: deliveryCorrectionOf reads the
 * texts, and also decides whether they amount to a correction at all.
 */
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { formatDecimalTr, formatQuantityAndUnit } from '#/kit/text/numbers';
import { areReadable, CountedLines } from '#/materials/CountedLines';
import type { MaterialLine } from '#/model/materialLine';

interface TypedCorrection {
  /** By line, as typed. */
  quantities: string[];
  /**
   * Untrimmed. A note by itself is enough for a correction, even if all quantities are right.
   */
  note: string;
}

/** What really came. Undefined when the sheet was left. */
export const askDeliveryCorrection = (lines: readonly MaterialLine[]): Promise<TypedCorrection | undefined> =>
  openDialog(MaterialCorrectionSheet, { lines });

interface MaterialCorrectionSheetProps {
  lines: readonly MaterialLine[];
  /**
   * Submitting gets here only if areReadable accepts the typed quantities; otherwise the sheet
   * stays open.
   */
  close: (typed?: TypedCorrection) => void;
}

function MaterialCorrectionSheet({ lines, close }: MaterialCorrectionSheetProps) {
  // Kept in state so that one and the same array survives each render. The unsaved-changes check
  // compares by identity, and a list built anew on each render would make an untouched sheet look
  // changed.
  const [delivered] = useState(() => lines.map(({ miktar }) => formatDecimalTr(miktar)));
  // Starts as the very same array, so the sheet is clean until onTyped hands over another one.
  const [quantities, setQuantities] = useState(delivered);
  const [note, setNote] = useState('');
  return (
    <SheetFrame
      title="Teslimde düzeltme"
      onSubmit={() => areReadable(lines, quantities) && close({ quantities, note })}
      actions={
        <Button type="submit" variant="contained" fullWidth>
          Düzeltme iste
        </Button>
      }
    >
      <UnsavedChangesGuard isDirty={() => quantities !== delivered || note.trim() !== ''} />
      <DialogColumn>
        <p>Gerçekte aldığın miktarı yaz. Depo kabul ederse aracına bu yazılır.</p>
        <CountedLines
          lines={lines}
          label="Aldığın"
          detailOf={(line) => `Depo: ${formatQuantityAndUnit(line.miktar, line.birim)}`}
          typed={quantities}
          onTyped={setQuantities}
        />
        <TextField
          label="Ne yanlış?"
          placeholder="Ör. Petek 10 değil 1 adet verildi."
          multiline
          maxRows={4}
          value={note}
          onChange={({ target }) => setNote(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
      </DialogColumn>
    </SheetFrame>
  );
}
