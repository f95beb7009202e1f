import { strToU8 } from 'fflate';
import { expect, test } from 'vitest';
import { buildXlsxWorkbook } from '#/kit/xlsx/buildXlsxWorkbook';
import { detectCsvDelimiter, parseCsv } from '#/reports/import/csv';
import { readImportTable } from '#/reports/import/readImportTable';

const most = { rows: 3, message: 'En çok 3 satır.' };
const read = (file: string | Uint8Array) =>
  readImportTable(typeof file === 'string' ? strToU8(file) : file, most);

test('CSV files of every program come to the same table', () => {
  const table = [
    ['Ürün adı', 'Miktar'],
    ['Şofben', '5'],
  ];
  const text = 'Ürün adı;Miktar\r\nŞofben;5\r\n';
  expect(read(text)).toEqual(table);
  expect(read(`\ufeff${text}`)).toEqual(table);
  expect(read(text.replaceAll(';', '\t').replaceAll('\r\n', '\r'))).toEqual(table);
  const windows: Record<string, number> = { Ü: 0xdc, ü: 0xfc, ı: 0xfd, Ş: 0xde };
  expect(read(Uint8Array.from(text, (letter) => windows[letter] ?? letter.charCodeAt(0)))).toEqual(table);
  const utf16 = new Uint8Array(Uint16Array.from(`\ufeff${text}`, (letter) => letter.charCodeAt(0)).buffer);
  expect(read(utf16)).toEqual(table);
  expect(read(buildXlsxWorkbook(new Map([['a', table]])))).toEqual(table);
});

test('quotes hold what would separate', () => {
  expect(detectCsvDelimiter('\n  \n"a;b","c;d"\nx;y;z')).toBe(',');
  expect(detectCsvDelimiter('a;b,c')).toBe(';');
  expect(detectCsvDelimiter('STOK LİSTESİ\n\n"a,b,c,d";e')).toBe(';');
  expect(detectCsvDelimiter('')).toBe(';');
  expect(parseCsv('"1/2"" vana";"iki\nsatır";5" boru\n"ab"c;\n\n;', ';')).toEqual([
    ['1/2" vana', 'iki\nsatır', '5" boru'],
    ['abc', ''],
    [''],
    ['', ''],
  ]);
});

test('rows are as long as the longest, and nothing empty stands at the end', () => {
  expect(read(' x ; y ;;\n\nz\n;;\n  \n')).toEqual([
    ['x', 'y'],
    ['', ''],
    ['z', ''],
  ]);
});

test.each([
  ['only blank lines', '\n ; \n\n', 'Dosyada satır yok.'],
  ['nothing', '', 'Dosyada satır yok.'],
  ['more rows than can be taken', 'a\nb\nc\nd\ne', most.message],
  ['hundreds of columns', `${'x;'.repeat(300)}`, /200 sütundan fazlası/],
  ['the old format', Uint8Array.of(0xd0, 0xcf, 0x11, 0xe0, 0xa1), /eski Excel biçimi \(\.xls\)/],
  ['a web page that is called so', '\ufeff\r\n<html><table><tr><td>Ayşe</td></tr>', /eski Excel biçimi/],
  ['an address book', 'BEGIN:VCARD\r\nFN:Ayşe Ak\r\n', /^Dosya okunamadı/],
  ['a paper', '%PDF-1.7 a;b', /^Dosya okunamadı/],
  ['any other file', 'GIF\0a;b', /^Dosya okunamadı/],
  ['a broken archive', 'PK\u0003\u0004', /^Dosya açılamadı; bozuk/],
])('%s is told in words', (_, file, message) => {
  expect(() => read(file)).toThrow(message);
});
