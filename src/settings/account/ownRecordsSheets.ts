import { formatDate, formatDateTime } from '#/kit/text/dates';
import { comparePlain } from '#/kit/text/order';
import type { CellValue, SheetRows } from '#/kit/xlsx/buildXlsxWorkbook';
import { isMap, isStoredDate } from '#/model/record';
import { businessDisplayName, type UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';

export interface StoredDocument {
  id: string;
  fields: Fields;
}

/** Columns that people know, in the order in which they look for them; all others follow under their stored key. */
const columnLabels: Record<string, string> = {
  ad: 'Ad',
  musteriAd: 'Müşteri adı',
  tel: 'Telefon',
  adres: 'Adres',
  tarih: 'Tarih',
  zaman: 'Zaman',
  tur: 'Tür',
  durum: 'Durum',
  aciklama: 'Açıklama',
  tutar: 'Tutar',
  odenen: 'Ödenen',
  yontem: 'Ödeme yolu',
  no: 'No',
  formNo: 'Form no',
  marka: 'Marka',
  model: 'Model',
  seriNo: 'Seri no',
  yer: 'Yer',
  miktar: 'Miktar',
  birim: 'Birim',
  satisFiyati: 'Satış fiyatı',
  alisFiyati: 'Alış fiyatı',
  iscilik: 'İşçilik',
  indirim: 'İndirim',
  kategori: 'Kategori',
  kaynak: 'Nereden geldi',
  isletme: 'Şirket',
  not: 'Not',
  olusturma: 'Oluşturma',
  guncelleme: 'Güncelleme',
  musteriId: 'Müşteri kimliği',
  cihazId: 'Cihaz kimliği',
};

/** One row a document; nothing for a collection without documents. */
export function buildCollectionSheetRows(
  documents: readonly StoredDocument[],
  customerNames: ReadonlyMap<string, string>,
): SheetRows {
  if (documents.length === 0) return [];
  const keys = new Set(documents.flatMap(({ fields }) => Object.keys(fields)));
  const columns = [
    ...Object.keys(columnLabels).filter((key) => keys.has(key)),
    ...[...keys].filter((key) => !(key in columnLabels)).sort(comparePlain),
  ];
  const namesCustomers = keys.has('musteriId');
  const heading = [
    'Kimlik',
    ...(namesCustomers ? ['Müşteri'] : []),
    ...columns.map((key) => columnLabels[key] ?? key),
  ];
  const rows = documents.map(({ id, fields }) => [
    id,
    ...(namesCustomers ? [customerNames.get(String(fields.musteriId ?? '')) ?? ''] : []),
    ...columns.map((key) => sheetCellValue(fields[key])),
  ]);
  return [heading, ...rows];
}

/** Spreadsheet programs take up to 32,767 characters a cell. */
const mostCharacters = 32_000;

export function sheetCellValue(value: unknown): CellValue {
  if (typeof value === 'number' || value instanceof Date) return value;
  if (isStoredDate(value)) return value.toDate();
  const text = cellText(value);
  return text.length > mostCharacters ? `${text.slice(0, mostCharacters)}…` : text;
}

function cellText(value: unknown): string {
  if (value === null || value === undefined) return '';
  if (typeof value === 'boolean') return value ? 'Evet' : 'Hayır';
  if (Array.isArray(value) && value.every(isSimple)) return value.map(sheetCellValue).join(', ');
  const plain = plainCellValue(value);
  return typeof plain === 'string' ? plain : JSON.stringify(plain);
}

const isSimple = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value);

/** What can be read in a cell or in the JSON of one. */
function plainCellValue(value: unknown): unknown {
  if (typeof value === 'string') return value.length > 2000 && !value.includes(' ') ? '(görsel)' : value;
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map(plainCellValue);
  if (value instanceof Date) return formatDateTime(value);
  if (isStoredDate(value)) return plainCellValue(value.toDate());
  // The database client's own kinds: a point on the map, a reference to a document.
  if (Object.getPrototypeOf(value) !== Object.prototype) {
    if ('latitude' in value && 'longitude' in value) return `${value.latitude}, ${value.longitude}`;
    return 'path' in value ? value.path : String(value);
  }
  return isMap(value)
    ? Object.fromEntries(Object.entries(value).map(([key, part]) => [key, plainCellValue(part)]))
    : value;
}

interface AccountInfo {
  business: UserRecord;
  activityFields: readonly string[];
  failedSheets: readonly string[];
  now: Date;
}

export function buildAccountInfoRows({ business, activityFields, failedSheets, now }: AccountInfo) {
  const rows: [string, string][] = [
    ['Bilgi', 'Değer'],
    ['Firma', businessDisplayName(business)],
    ['Kullanıcı adı', business.kullaniciAdi],
  ];
  const addUnlessEmpty = (label: string, value: string) => value && rows.push([label, value]);
  addUnlessEmpty('Telefon', business.firmaTel);
  addUnlessEmpty('Adres', business.firmaAdres);
  addUnlessEmpty('E-posta', business.firmaEposta);
  addUnlessEmpty('Faaliyet alanları', activityFields.join(', '));
  rows.push(['İndirme', formatDateTime(now)]);
  addUnlessEmpty('Okunamadı (dosya eksik)', failedSheets.join(', '));
  return rows;
}

export function ownRecordsFileName(businessName: string, now: Date): string {
  const name = businessName.replace(/[^\p{L}\p{N}]+/gu, '-').replace(/^-|-$/g, '') || 'ortafel';
  return `${name}-kayitlar-${formatDate(now, 'y-MM-dd')}.xlsx`;
}
