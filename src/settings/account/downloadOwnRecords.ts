import { within } from '#/data/cloudFailure';
import { afterWrites } from '#/data/line/afterWrites';
import { readList } from '#/data/query';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { buildXlsxWorkbook, type SheetRows } from '#/kit/xlsx/buildXlsxWorkbook';
import { xlsxMime } from '#/kit/xlsx/workbookPackage';
import type { CollectionName } from '#/model/collections';
import type { ProfessionRecord } from '#/model/profession';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { saveFileToDevice } from '#/platform/saveFileToDevice';
import {
  buildAccountInfoRows,
  buildCollectionSheetRows,
  ownRecordsFileName,
  type StoredDocument,
} from '#/settings/account/ownRecordsSheets';
import { activityFieldNames } from '#/settings/professions/activityFields';

/** Not for the copy: costs beside their records, prices that the phone works with, and the server's own notes. */
type LeftOut =
  | 'teklifMaliyetleri'
  | 'musteriLinkleri'
  | 'iscilik'
  | 'isMaliyetleri'
  | 'stokHareketMaliyetleri'
  | 'rezervasyonlar'
  | 'sayimMaliyetleri'
  | 'ekipAraclari'
  | 'aracSeviyeleri'
  | 'satinAlmaFiyatlari'
  | 'imzalar'
  | 'gizli'
  | 'sayaclar'
  | 'islenen'
  | 'ortalamalar';

/** The name of each collection's sheet. */
const sheets: Record<Exclude<CollectionName, LeftOut>, string> = {
  musteriler: 'Müşteriler',
  cihazlar: 'Cihazlar',
  randevular: 'Randevular',
  isler: 'İşler',
  teklifler: 'Teklifler',
  sozlesmeler: 'Sözleşmeler',
  tahsilatlar: 'Tahsilatlar',
  kasa: 'Kasa',
  kasaTanimlari: 'Kasa tanımları',
  stok: 'Stok',
  stokMaliyetleri: 'Stok maliyetleri',
  stokFiyatlari: 'Stok satış fiyatları',
  stokHareketleri: 'Stok hareketleri',
  sayimlar: 'Sayımlar',
  satinAlmalar: 'Satın almalar',
  alisFaturalari: 'Alış faturaları',
  tedarikciler: 'Toptancılar',
  tedarikciHareketleri: 'Toptancı hareketleri',
  malzemeTalepleri: 'Malzeme talepleri',
  zimmetler: 'Zimmetler',
  ustaOdemeleri: 'Usta ödemeleri',
  primOdemeleri: 'Prim ödemeleri',
  maaslar: 'Maaşlar',
  maasOdemeleri: 'Maaş ödemeleri',
  personelHareketleri: 'Personel carisi',
  nakitZimmet: 'Nakit zimmeti',
  nakitTeslimleri: 'Nakit teslimleri',
  kontrolListeleri: 'Kontrol listeleri',
  atolyeKayitlari: 'Atölye kayıtları',
  isletmeBelgeleri: 'İşletme belgeleri',
};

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
  const reads = Object.entries(sheets).map(async ([collection, sheet]) => {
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
