import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { formatLira } from '#/kit/text/money';
import { labourLineAmount } from '#/model/labourLine';
import type { LabourPriceItem } from '#/model/labourList';
import { labourPriceText, listedLabourLine, pickedLabourQuantity } from '#/quotes/labour/labourChoice';
import styles from './labourSheet.module.css';

interface LabourQuantityStepProps {
  item: LabourPriceItem;
  /** As typed. */
  quantity: string;
  onChanged: (quantity: string) => void;
  confirmLabel: string;
  onBackToList: (() => void) | undefined;
  onConfirm: (quantity: number) => void;
}

/** How much of a listed job; its price is the list's. */
export function LabourQuantityStep(step: LabourQuantityStepProps) {
  const { item, quantity, onChanged, confirmLabel, onBackToList, onConfirm } = step;
  const picked = pickedLabourQuantity(quantity);
  return (
    <SheetFrame
      title={item.ad}
      onSubmit={() => picked && onConfirm(picked)}
      actions={
        <>
          {onBackToList && <Button onClick={onBackToList}>Başka işçilik</Button>}
          <Button type="submit" variant="contained" disabled={!picked}>
            {confirmLabel}
          </Button>
        </>
      }
    >
      <div className={styles.step}>
        <p className={styles.note}>{labourPriceText(item)} · listeden; fiyat değişmez.</p>
        <TextField
          label={item.birim === 'iş' ? 'Adet' : `Kaç ${item.birim}?`}
          autoFocus
          autoComplete="off"
          value={quantity}
          onChange={({ target }) => onChanged(target.value)}
          onFocus={({ target }) => target.select()}
          error={!picked}
          helperText={!picked && 'Sayı yaz'}
          slotProps={{ htmlInput: { inputMode: 'decimal' } }}
        />
        {picked && (
          <p className={styles.amount}>
            Tutar: {formatLira(labourLineAmount(listedLabourLine(item, picked)))}
          </p>
        )}
      </div>
    </SheetFrame>
  );
}
