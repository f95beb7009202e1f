import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { saveFileToDevice } from '#/platform/saveFileToDevice';
import { buildXlsxWorkbook, type SheetRows } from '#/reports/xlsx/buildXlsxWorkbook';
import { xlsxMime } from '#/reports/xlsx/workbookPackage';

/** Saves sheets where the person chooses, and says how it went. Silent when he changed his mind. */
export async function saveWorkbook(
  fileName: string,
  sheets: ReadonlyMap<string, SheetRows>,
  saved = 'Excel kaydedildi.',
): Promise<void> {
  try {
    const place = await saveFileToDevice(buildXlsxWorkbook(sheets), fileName, xlsxMime);
    if (place !== null) showSnackMessage(saved);
  } catch (error) {
    console.error('Excel kaydedilemedi: ', error);
    showSnackMessage('Excel kaydedilemedi.');
  }
}
