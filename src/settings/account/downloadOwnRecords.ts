import { TimeOut, within } from '#/data/cloudFailure';
import { afterWrites } from '#/data/line/afterWrites';
import { readList } from '#/data/query';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { packedRows, workbookOfPacked } from '#/kit/xlsx/buildXlsxWorkbook';
import type { PackedPart } from '#/kit/xlsx/packedPart';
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
  try {
    const { packed, failedSheets } = await packEverything(business.id);
    if (failedSheets.length === Object.keys(recordSheets).length) {
      return showSnackMessage('Kayıtlar okunamadı; internet bağlantını kontrol edip yeniden dene.');
    }
    const activityFields = activityFieldNames(business.meslekler, professions);
    const account = packedRows(buildAccountInfoRows({ business, activityFields, failedSheets, now }));
    const name = ownRecordsFileName(businessDisplayName(business), now);
    const workbook = workbookOfPacked(new Map([['Hesap', account], ...packed]));
    const place = await saveFileToDevice(workbook, name, xlsxMime);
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

const longestRead = 90;

/**
 * One collection after the other: all records of many years together end the page on a small phone. Customers come
 * first, since the others name them.
 */
async function packEverything(businessId: string) {
  await new Promise<void>(afterWrites);
  const packed = new Map<string, PackedPart>();
  const failedSheets: string[] = [];
  let customerNames: ReadonlyMap<string, string> = new Map();
  let seconds = longestRead;
  for (const [collection, sheet] of Object.entries(recordSheets)) {
    let documents: StoredDocument[];
    try {
      documents = await within(seconds, readWhole(`users/${businessId}/${collection}`));
      seconds = longestRead;
    } catch (error) {
      console.error(`${sheet} okunamadı: `, error);
      failedSheets.push(sheet);
      // Where the line is gone, nobody waits as long for each of the others.
      if (error instanceof TimeOut) seconds = 10;
      continue;
    }
    if (collection === 'musteriler') {
      customerNames = new Map(documents.map(({ id, fields }) => [id, String(fields.ad ?? '')]));
    }
    const rows = buildCollectionSheetRows(documents, customerNames);
    if (rows.length > 0) packed.set(sheet, packedRows(rows));
  }
  return { packed, failedSheets };
}

/** From the server alone: the phone's own copy may hold a part and would pass for all of it. */
const readWhole = (path: string) =>
  readList({ path }, (id, fields): StoredDocument => ({ id, fields }), 'pastStore');
