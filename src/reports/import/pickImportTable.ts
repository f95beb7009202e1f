import { ImportFileError } from '#/kit/xlsx/ImportFileError';
import { pickFile } from '#/platform/pickFile';
import { type ImportTable, readImportTable } from '#/reports/import/readImportTable';

const mostBytes = 10 * 2 ** 20;

/** The chosen file as a table; null when the person changed his mind. */
export async function pickImportTable(
  most: Parameters<typeof readImportTable>[1],
): Promise<{ fileName: string; table: ImportTable } | null> {
  const file = await pickFile();
  if (!file) return null;
  if (file.size > mostBytes) throw new ImportFileError('Dosya çok büyük (en çok 10 MB).');
  return { fileName: file.name, table: readImportTable(new Uint8Array(await file.arrayBuffer()), most) };
}

export function importFileErrorText(error: unknown): string {
  if (error instanceof ImportFileError) return error.message;
  console.error('Liste okunamadı: ', error);
  return 'Dosya okunamadı. Excel (.xlsx) ya da CSV dosyası seç.';
}
