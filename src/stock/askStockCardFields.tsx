import { useState } from 'react';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { openDialog } from '#/kit/pages/pageStack';
import { parseMoneyText } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { equalsFoldedTr } from '#/kit/text/turkish';
import type { MaterialLine } from '#/model/materialLine';
import type { StockCardRecord } from '#/model/stockCard';
import { QuantityField } from '#/stock/QuantityField';

/**
 * What links a line that was written by hand to its product. Where that counts in another unit the quantity is asked
 * for anew: ten metres would leave the shelf as ten rolls. Undefined when the question was left.
 */
export async function askStockCardFields(
  line: MaterialLine,
  card: StockCardRecord,
): Promise<Partial<MaterialLine> | undefined> {
  if (equalsFoldedTr(line.birim.trim(), card.birim.trim())) return { stokId: card.id };
  const miktar = await openDialog(QuantityOfCardDialog, { line, card });
  return miktar ? { stokId: card.id, birim: card.birim, miktar } : undefined;
}

interface QuantityOfCardDialogProps {
  line: MaterialLine;
  card: StockCardRecord;
  close: (quantity?: number) => void;
}

function QuantityOfCardDialog({ line, card, close }: QuantityOfCardDialogProps) {
  const [typed, setTyped] = useState('');
  const quantity = parseMoneyText(typed) ?? 0;
  return (
    <FormDialog
      title={`Kaç ${card.birim}?`}
      submitLabel="Tamam"
      canSubmit={quantity > 0}
      onSubmit={() => close(quantity)}
      onCancel={() => close()}
    >
      <DialogColumn>
        <p>
          {card.ad} stokta {card.birim} ile sayılıyor; listede{' '}
          {formatQuantityWithUnit(line.birim, line.miktar)} yazıyor.
        </p>
        <QuantityField label="Miktar" unit={card.birim} value={typed} onChange={setTyped} autoFocus />
      </DialogColumn>
    </FormDialog>
  );
}
