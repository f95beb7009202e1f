/*
 * Shows one column of the chosen customer file with its letters, name and sample, and lets the
 * person say what it holds. It keeps no state: a choice goes up through onChosen, and the new role
 * comes back as a prop.
 */
import { columnLetters } from '#/kit/xlsx/columnLetters';
import { columnSample, unnamedColumn } from '#/reports/import/columnName';
import { type CustomerColumn, customerColumnLabels } from '#/reports/import/customers/customerColumns';
import { type CustomerFile, moneyColumns } from '#/reports/import/customers/customerFile';
import { RoleSelect } from '#/reports/import/RoleSelect';
import styles from './CustomerRows.module.css';

interface CustomerColumnRowProps {
  file: CustomerFile;
  column: number;
  role: CustomerColumn;
  /**
   * Without it the roles in moneyColumns are still listed, but can't be chosen.
   */
  mayWriteBalances: boolean;
  onChosen: (role: CustomerColumn) => void;
}

export function CustomerColumnRow(row: CustomerColumnRowProps) {
  const { file, column, role, mayWriteBalances, onChosen } = row;
  const { table, headerRow } = file;
  // The header row may be 0, so it is compared with null and not tested for truth. An empty name
  // falls through to the column's letters too.
  const name = (headerRow !== null && table[headerRow]?.[column]) || unnamedColumn(column);
  const sample = columnSample(table, headerRow, column);
  return (
    <div className={styles.column}>
      <span className={styles.letters} aria-hidden>
        {columnLetters(column + 1)}
      </span>
      <span className={styles.texts}>
        <b>{name}</b>
        {sample && <small>{sample}</small>}
      </span>
      <RoleSelect
        column={name}
        labels={customerColumnLabels}
        role={role}
        forbidden={mayWriteBalances ? [] : moneyColumns}
        onChosen={onChosen}
      />
    </div>
  );
}
