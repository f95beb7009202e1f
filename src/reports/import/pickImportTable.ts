import { ImportFileError } from '#/kit/xlsx/ImportFileError';
import { countFilledSheets } from '#/kit/xlsx/readXlsxRows';
import { pickFile } from '#/platform/pickFile';
import { type ImportTable, isWorkbook, readImportTable } from '#/reports/import/readImportTable';

const mostBytes = 10 * 2 ** 20;

export interface PickedTable {
  fileName: string;
  table: ImportTable;
  /** Only the first of them was read. */
  filledSheets: number;
}

/** The chosen file as a table; null when the person changed his mind. */
export async function pickImportTable(
  most: Parameters<typeof readImportTable>[1],
): Promise<PickedTable | null> {
  const file = await pickFile();
  if (!file) return null;
  if (file.size > mostBytes) throw new ImportFileError('Dosya çok büyük (en çok 10 MB).');
  const bytes = new Uint8Array(await file.arrayBuffer());
  const table = readImportTable(bytes, most);
  return { fileName: file.name, table, filledSheets: isWorkbook(bytes) ? countFilledSheets(bytes) : 1 };
}

export function importFileErrorText(error: unknown): string {
  if (error instanceof ImportFileError) return error.message;
  console.error('Liste okunamadı: ', error);
  return 'Dosya okunamadı. Excel (.xlsx) ya da CSV dosyası seç.';
}
