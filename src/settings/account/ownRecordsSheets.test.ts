import { expect, test } from 'vitest';
import { readUserProfile } from '#/model/user';
import {
  buildAccountInfoRows,
  buildCollectionSheetRows,
  ownRecordsFileName,
  sheetCellValue,
} from '#/settings/account/ownRecordsSheets';

const moment = new Date('2026-03-05T06:05:00Z');
const stored = { toDate: () => moment };
class GeoPoint {
  latitude = 41;
  longitude = 29.5;
}

test.each([
  ['nothing', undefined, ''],
  ['a number', 12.5, 12.5],
  ['yes', true, 'Evet'],
  ['a time', stored, moment],
  ['a place', new GeoPoint(), '41, 29.5'],
  ['words', ['Bakım', 3, false], 'Bakım, 3, Hayır'],
  ['lines', [{ ad: 'Vana', tarih: stored }], '[{"ad":"Vana","tarih":"05.03.2026 09:05"}]'],
  ['a map', { adet: 2, foto: 'x'.repeat(2001) }, '{"adet":2,"foto":"(görsel)"}'],
  ['a picture', 'x'.repeat(2001), '(görsel)'],
  ['an almost long word', 'x'.repeat(2000), 'x'.repeat(2000)],
  ['a very long note', 'a '.repeat(16_001), `${'a '.repeat(16_000)}…`],
])('%s can be read in a cell', (_, value, cell) => {
  expect(sheetCellValue(value)).toBe(cell);
});

test('a sheet begins with what people know, and names the customer of each record', () => {
  const documents = [
    { id: 'i1', fields: { zeta: 1, tutar: 900, musteriId: 7 } },
    { id: 'i2', fields: { alfa: 'x', aciklama: 'Bakım', musteriId: 'yok' } },
  ];
  expect(buildCollectionSheetRows(documents, new Map([['7', 'Ayşe Demir']]))).toEqual([
    ['Kimlik', 'Müşteri', 'Açıklama', 'Tutar', 'Müşteri kimliği', 'alfa', 'zeta'],
    ['i1', 'Ayşe Demir', '', 900, 7, '', 1],
    ['i2', '', 'Bakım', '', 'yok', 'x', ''],
  ]);
  expect(buildCollectionSheetRows([], new Map())).toEqual([]);
});

test('the first sheet says whose records these are and what is missing', () => {
  const business = readUserProfile('p', { kullaniciAdi: 'poyraz', firmaTel: '0216 000 00 01' });
  const rows = buildAccountInfoRows({ business, activityFields: [], failedSheets: ['Kasa'], now: moment });
  expect(rows.map((row) => row.join(': '))).toEqual([
    'Bilgi: Değer',
    'Firma: poyraz',
    'Kullanıcı adı: poyraz',
    'Telefon: 0216 000 00 01',
    'İndirme: 05.03.2026 09:05',
    'Okunamadı (dosya eksik): Kasa',
  ]);
  expect(ownRecordsFileName(' Öz Çınar & Oğulları. ', moment)).toBe(
    'Öz-Çınar-Oğulları-kayitlar-2026-03-05.xlsx',
  );
  expect(ownRecordsFileName('***', moment)).toBe('ortafel-kayitlar-2026-03-05.xlsx');
});
