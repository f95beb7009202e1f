import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { buildXlsxWorkbook, type SheetRows } from '#/kit/xlsx/buildXlsxWorkbook';
import { xlsxMime } from '#/kit/xlsx/workbookPackage';
import { saveFileToDevice } from '#/platform/saveFileToDevice';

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
