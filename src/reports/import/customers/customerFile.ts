import {
  type CustomerColumn,
  type CustomerColumns,
  detectCustomerColumns,
} from '#/reports/import/customers/customerColumns';
import type { ImportTable } from '#/reports/import/readImportTable';

/** A chosen list, with what the person says about it. */
export interface CustomerFile extends CustomerColumns {
  fileName: string;
  table: ImportTable;
  /** Where the column names were found, for the switch to find back to. */
  detectedHeaderRow: number;
  withSamePhone: boolean;
}

/** Staff don't write what customers owe. */
export function customerFile(
  picked: { fileName: string; table: ImportTable },
  mayWriteBalances: boolean,
): CustomerFile {
  const { headerRow, roles } = detectCustomerColumns(picked.table);
  const allowed = (role: CustomerColumn) => (role === 'bakiye' && !mayWriteBalances ? 'kullanma' : role);
  return {
    ...picked,
    headerRow,
    detectedHeaderRow: headerRow ?? 0,
    roles: roles.map(allowed),
    withSamePhone: false,
  };
}

/** Two values that show what stands in a column. */
export const columnSample = ({ table, headerRow }: CustomerFile, column: number) => {
  const first = (headerRow ?? -1) + 1;
  const cells = table.slice(first, first + 12).map((row) => row[column] ?? '');
  return cells.filter(Boolean).slice(0, 2).join(' · ');
};
