import { within } from '#/data/cloudFailure';
import { afterWrites } from '#/data/line/afterWrites';
import { readList } from '#/data/query';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { buildXlsxWorkbook, type SheetRows } from '#/kit/xlsx/buildXlsxWorkbook';
import { xlsxMime } from '#/kit/xlsx/workbookPackage';
import type { ProfessionRecord } from '#/model/profession';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { saveFileToDevice } from '#/platform/saveFileToDevice';
import {
  buildAccountInfoRows,
  buildCollectionSheetRows,
  ownRecordsFileName,
  type StoredDocument,
} from '#/settings/account/ownRecordsSheets';
import { recordSheets } from '#/settings/account/recordSheets';
import { activityFieldNames } from '#/settings/professions/activityFields';

/** Saves a copy of the business's records, for its owner to keep. */
export async function downloadOwnRecords(
  business: UserRecord,
  professions: readonly ProfessionRecord[],
): Promise<void> {
  const now = new Date();
  const { documents, failedSheets } = await readEverything(business.id);
  if (failedSheets.length === documents.size) {
    return showSnackMessage('Kayıtlar okunamadı; internet bağlantını kontrol edip yeniden dene.');
  }
  const customerNames = new Map(
    documents.get('Müşteriler')!.map(({ id, fields }) => [id, String(fields.ad ?? '')]),
  );
  const activityFields = activityFieldNames(business.meslekler, professions);

  try {
    const workbook = new Map<string, SheetRows>([
      ['Hesap', buildAccountInfoRows({ business, activityFields, failedSheets, now })],
    ]);
    for (const [sheet, found] of documents) {
      const rows = buildCollectionSheetRows(found, customerNames);
      if (rows.length > 0) workbook.set(sheet, rows);
    }
    const name = ownRecordsFileName(businessDisplayName(business), now);
    const place = await saveFileToDevice(buildXlsxWorkbook(workbook), name, xlsxMime);
    if (place === null) return;
    showSnackMessage(
      failedSheets.length > 0
        ? `Excel indirildi ama eksik: ${failedSheets.join(', ')} okunamadı.`
        : "Kayıtların Excel'e indirildi.",
    );
  } catch (error) {
    console.error('Excel kaydedilemedi: ', error);
    showSnackMessage('Excel kaydedilemedi.');
  }
}

/** From the server alone: the phone's own copy may hold a part and would pass for all of it. */
async function readEverything(businessId: string) {
  await new Promise<void>(afterWrites);
  const documents = new Map<string, StoredDocument[]>();
  const failed = new Set<string>();
  const reads = Object.entries(recordSheets).map(async ([collection, sheet]) => {
    documents.set(sheet, []);
    const all = readList(
      { path: `users/${businessId}/${collection}` },
      (id, fields): StoredDocument => ({ id, fields }),
      'pastStore',
    );
    try {
      documents.set(sheet, await within(90, all));
    } catch (error) {
      console.error(`${sheet} okunamadı: `, error);
      failed.add(sheet);
    }
  });
  await Promise.all(reads);
  return { documents, failedSheets: [...documents.keys()].filter((sheet) => failed.has(sheet)) };
}
