import Button from '@mui/material/Button';
import Checkbox from '@mui/material/Checkbox';
import { useId } from 'react';
import { useAppState, useRights } from '#/account/appState';
import { linkLineToStockCard, setLineReady } from '#/materials/depot/listLines';
import { quantityOf } from '#/materials/depot/requestTexts';
import { hasSameNameAsLine, lineStock } from '#/materials/depot/stockCheck';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import type { StockCardRecord } from '#/model/stockCard';
import styles from './RequestLineRow.module.css';

interface RequestLineRowProps {
  request: MaterialRequestRecord;
  index: number;
  cards: readonly StockCardRecord[];
  disabled: boolean;
}

/** A line of a list: ticked once it is laid out, and what the shelf has of it. */
export function RequestLineRow({ request, index, cards, disabled }: RequestLineRowProps) {
  const session = useAppState();
  const { managesStock } = useRights();
  const boxId = useId();
  const line = request.kalemler[index]!;
  const stock = lineStock(line, cards);
  const sameName = cards.find((card) => hasSameNameAsLine(card, line));
  return (
    <div className={styles.row}>
      <Checkbox
        id={boxId}
        checked={line.hazir}
        disabled={disabled}
        onChange={(_, checked) => setLineReady(session, request, index, checked)}
      />
      <label className={styles.name} htmlFor={boxId}>
        {line.ad}
      </label>
      <b className={styles.quantity}>{quantityOf(line)}</b>
      <span className={stock.isShort ? styles.short : styles.stock}>
        {stock.text}
        {!line.stokId && managesStock && (
          <Button size="small" onClick={() => linkLineToStockCard(session, request, index, sameName)}>
            {sameName ? 'Stoktakiyle eşleştir' : 'Stoktan seç'}
          </Button>
        )}
      </span>
    </div>
  );
}
