import { useState } from 'react';
import { FoldOut } from '#/kit/views/FoldOut';
import { columnLetters } from '#/kit/xlsx/columnLetters';
import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { unnamedColumn } from '#/reports/import/columnName';
import { RoleSelect } from '#/reports/import/RoleSelect';
import { type StockColumn, stockColumnLabels } from '#/reports/import/stock/stockColumns';
import styles from './StockImportColumnPanel.module.css';

interface StockImportColumnPanelProps {
  names: TextRow;
  roles: readonly StockColumn[];
  onAssigned: (column: number, role: StockColumn) => void;
}

export function StockImportColumnPanel({ names, roles, onAssigned }: StockImportColumnPanelProps) {
  // Where the product names weren't found there is something to do.
  const [startsOpen] = useState(!roles.includes('ad'));
  const known = roles.filter((role) => role !== 'kullanma').length;
  return (
    <FoldOut
      className={styles.panel}
      startsOpen={startsOpen}
      title={
        <span className={styles.title}>
          Sütunlar ({known}/{names.length} eşleşti)
          <small>Yanlış eşleşen sütunu buradan değiştir.</small>
        </span>
      }
    >
      {roles.map((role, column) => {
        const name = names[column]?.trim();
        const title = name ? `${columnLetters(column + 1)} · ${name}` : unnamedColumn(column);
        return (
          <div key={column} className={styles.column}>
            <span>{title}</span>
            <RoleSelect
              column={title}
              labels={stockColumnLabels}
              role={role}
              onChosen={(chosen) => onAssigned(column, chosen)}
            />
          </div>
        );
      })}
    </FoldOut>
  );
}
