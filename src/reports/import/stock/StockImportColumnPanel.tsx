import { useState } from 'react';
import { FoldOut } from '#/kit/views/FoldOut';
import { columnLetters } from '#/kit/xlsx/columnLetters';
import { columnSample, unnamedColumn } from '#/reports/import/columnName';
import { RoleSelect } from '#/reports/import/RoleSelect';
import { type StockColumn, stockColumnLabels } from '#/reports/import/stock/stockColumns';
import type { StockFile } from '#/reports/import/stock/stockFile';
import styles from './StockImportColumnPanel.module.css';

interface StockImportColumnPanelProps {
  file: StockFile;
  /** Where something wasn't found there is something to do. */
  startsOpen: boolean;
  onAssigned: (column: number, role: StockColumn) => void;
}

export function StockImportColumnPanel({ file, startsOpen, onAssigned }: StockImportColumnPanelProps) {
  const { table, headerRow, roles } = file;
  // It stays as it is while columns are assigned.
  const [isOpenAtFirst] = useState(startsOpen);
  const known = roles.filter((role) => role !== 'kullanma').length;
  return (
    <FoldOut
      className={styles.panel}
      startsOpen={isOpenAtFirst}
      title={
        <span className={styles.title}>
          Sütunlar ({known}/{roles.length} eşleşti)
          <small>Yanlış eşleşen sütunu buradan değiştir.</small>
        </span>
      }
    >
      {roles.map((role, column) => {
        const name = table[headerRow]?.[column];
        const title = name ? `${columnLetters(column + 1)} · ${name}` : unnamedColumn(column);
        return (
          <div key={column} className={styles.column}>
            <span>
              {title}
              <small>{columnSample(table, headerRow, column)}</small>
            </span>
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
