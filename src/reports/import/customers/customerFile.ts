import {
  type CustomerColumn,
  type CustomerColumns,
  detectCustomerColumns,
} from '#/reports/import/customers/customerColumns';
import type { PickedTable } from '#/reports/import/pickImportTable';

/** A chosen list, with what the person says about it. */
export interface CustomerFile extends CustomerColumns, PickedTable {
  /** Where the column names were found, for the switch to find back to. */
  detectedHeaderRow: number;
  /** Also those who may be somebody else than he who is there. */
  withDoubtful: boolean;
}

/** Staff don't write what customers owe. */
export const moneyColumns: readonly CustomerColumn[] = ['bakiye', 'odenen'];

export function customerFile(picked: PickedTable, mayWriteBalances: boolean): CustomerFile {
  const { headerRow, roles } = detectCustomerColumns(picked.table);
  const allowed = (role: CustomerColumn) =>
    moneyColumns.includes(role) && !mayWriteBalances ? 'kullanma' : role;
  return {
    ...picked,
    headerRow,
    detectedHeaderRow: headerRow ?? 0,
    roles: roles.map(allowed),
    withDoubtful: false,
  };
}
