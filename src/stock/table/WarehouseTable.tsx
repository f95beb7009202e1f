import Button from '@mui/material/Button';
import { useVirtualizer } from '@tanstack/react-virtual';
import { type CSSProperties, useRef } from 'react';
import { drawnRows } from '#/kit/views/drawnRows';
import { StatusNote } from '#/kit/views/StatusNote';
import type { StockCardRecord } from '#/model/stockCard';
import { isStockCardPending } from '#/model/stockLevel';
import { stockLevelMark } from '#/stock/stockMark';
import { nameColumn, type WarehouseColumn, type WarehouseRow } from '#/stock/table/warehouseColumns';
import styles from './WarehouseTable.module.css';

interface WarehouseTableProps {
  rows: readonly WarehouseRow[];
  columns: readonly WarehouseColumn[];
  sortBy: string;
  ascending: boolean;
  seesStock: boolean;
  onSort: (key: string) => void;
  onOpen?: ((card: StockCardRecord) => void) | undefined;
  /** With it every row has a button for what has come in. */
  onGoodsIn?: ((card: StockCardRecord) => void) | undefined;
}

const rowHeight = 46;
const goodsInWidth = 104;

/** Thousands of products, of which only those in view are drawn. The names stay while the rest goes sideways. */
export function WarehouseTable({ rows, columns, onGoodsIn, ...table }: WarehouseTableProps) {
  const area = useRef<HTMLDivElement>(null);
  const drawn = useVirtualizer({
    count: rows.length,
    getScrollElement: () => area.current,
    estimateSize: () => rowHeight,
    overscan: 12,
    rangeExtractor: (range) => drawnRows(area.current, range),
  });
  const widths = [...columns.map(({ width }) => width), ...(onGoodsIn ? [goodsInWidth] : [])];
  const rest = widths.reduce((total, width) => total + width, 0);
  const grid = {
    '--columns': `clamp(260px, calc(100% - ${rest}px), 480px) ${widths.map((width) => `${width}px`).join(' ')}`,
    minWidth: 260 + rest,
  } as CSSProperties;

  return (
    <div ref={area} className={styles.area}>
      <table aria-label="Depo" aria-rowcount={rows.length + 1} style={grid}>
        <thead>
          <tr className={styles.head}>
            {[nameColumn, ...columns].map((column) => (
              <HeadCell key={column.key} column={column} {...table} />
            ))}
            {onGoodsIn && <th className={styles.plainHead}>Giriş</th>}
          </tr>
        </thead>
        <tbody className={styles.rows} style={{ height: drawn.getTotalSize() }}>
          {drawn.getVirtualItems().map(({ index, start }) => {
            const row = rows[index]!;
            return (
              <tr
                key={row.id}
                data-index={index}
                aria-rowindex={index + 2}
                className={index % 2 === 0 ? styles.row : styles.oddRow}
                style={{ top: start }}
              >
                <NameCell row={row} {...table} />
                {columns.map((column) => (
                  <td key={column.key} className={cellClass(column)} data-column={column.key}>
                    {column.text(row) || '—'}
                  </td>
                ))}
                {onGoodsIn && (
                  <td className={styles.goodsIn}>
                    {row.card.kartTuru !== 'hizmet' && (
                      <Button aria-label={`${row.card.ad}: stok girişi`} onClick={() => onGoodsIn(row.card)}>
                        + Giriş
                      </Button>
                    )}
                  </td>
                )}
              </tr>
            );
          })}
        </tbody>
      </table>
    </div>
  );
}

const cellClass = ({ isText }: WarehouseColumn) => (isText ? styles.cell : styles.number);

type HeadCellProps = Pick<WarehouseTableProps, 'sortBy' | 'ascending' | 'onSort'> & {
  column: WarehouseColumn;
};
function HeadCell({ column, sortBy, ascending, onSort }: HeadCellProps) {
  const { key, title } = column;
  const isSorted = key === sortBy;
  const order = ascending ? 'ascending' : 'descending';
  return (
    <th
      className={key === nameColumn.key ? styles.nameHead : undefined}
      aria-sort={isSorted ? order : undefined}
    >
      <button
        type="button"
        className={column.isText ? styles.sort : styles.sortNumber}
        aria-pressed={isSorted}
        onClick={() => onSort(key)}
      >
        {title}
        {isSorted && <span aria-hidden>{ascending ? ' ▲' : ' ▼'}</span>}
      </button>
    </th>
  );
}

type NameCellProps = Pick<WarehouseTableProps, 'seesStock' | 'onOpen'> & { row: WarehouseRow };
/** Its button lies under the whole row. */
function NameCell({ row: { card }, seesStock, onOpen }: NameCellProps) {
  const level = seesStock ? stockLevelMark(card) : null;
  const mark = isStockCardPending(card) ? ({ text: 'Onay bekliyor', tone: 'bilgi' } as const) : level;
  return (
    <td className={styles.nameCell}>
      {onOpen && (
        <button type="button" className={styles.open} aria-label={card.ad} onClick={() => onOpen(card)} />
      )}
      <span className={styles.name}>
        <b>{card.ad}</b>
        {mark && <StatusNote tone={mark.tone}>{mark.text}</StatusNote>}
      </span>
    </td>
  );
}
