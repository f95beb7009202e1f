import Button from '@mui/material/Button';
import Checkbox from '@mui/material/Checkbox';
import { useId } from 'react';
import { useRights } from '#/account/appState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { quantityOf } from '#/materials/depot/requestTexts';
import { hasSameNameAsLine, lineStock } from '#/materials/depot/stockCheck';
import type { MaterialLine } from '#/model/materialLine';
import type { StockCardRecord } from '#/model/stockCard';
import { askStockCardFields } from '#/stock/askStockCardFields';
import { pickStockItem } from '#/stock/pickStockItem';
import styles from './RequestLineRow.module.css';

interface RequestLineRowProps {
  line: MaterialLine;
  cards: readonly StockCardRecord[];
  disabled: boolean;
  /** False when the line can't be changed any more. */
  onChange: (changes: Partial<MaterialLine>) => boolean;
}

/** A line of a list: ticked once it is laid out, and what the shelf has of it. */
export function RequestLineRow({ line, cards, disabled, onChange }: RequestLineRowProps) {
  const { managesStock } = useRights();
  const boxId = useId();
  const stock = lineStock(line, cards);
  const sameName = cards.find((card) => hasSameNameAsLine(card, line));

  /** Material that was written by hand leaves the stock only when its product is known. */
  async function linkLineToStockCard() {
    const card = sameName ?? (await pickStockItem(line.ad));
    const linked = card && (await askStockCardFields(line, card));
    if (linked && onChange(linked)) {
      showSnackMessage(`${line.ad} stoktaki ${card.ad} ile eşleşti.`);
    }
  }

  return (
    <div className={styles.row}>
      <Checkbox
        id={boxId}
        checked={line.hazir}
        disabled={disabled}
        onChange={(_, hazir) => onChange({ hazir })}
      />
      <label className={styles.name} htmlFor={boxId}>
        {line.ad}
      </label>
      <b className={styles.quantity}>{quantityOf(line)}</b>
      <span className={stock.isShort ? styles.short : styles.stock}>
        {stock.text}
        {!line.stokId && managesStock && (
          <Button size="small" onClick={linkLineToStockCard}>
            {sameName ? 'Stoktakiyle eşleştir' : 'Stoktan seç'}
          </Button>
        )}
      </span>
    </div>
  );
}
