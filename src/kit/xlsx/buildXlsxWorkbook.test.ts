import { strFromU8, unzipSync } from 'fflate';
import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { buildTemplateWorkbook } from '#/kit/xlsx/buildTemplateWorkbook';
import { buildXlsxWorkbook, type SheetRows } from '#/kit/xlsx/buildXlsxWorkbook';
import { columnLetters } from '#/kit/xlsx/columnLetters';

function unpack(workbook: Uint8Array) {
  const parts = unzipSync(workbook);
  return Object.fromEntries(Object.entries(parts).map(([path, bytes]) => [path, strFromU8(bytes)]));
}
const sheetOf = (...rows: SheetRows) =>
  unpack(buildXlsxWorkbook(new Map([['Kasa', rows]])))['xl/worksheets/sheet1.xml']!;
const namesOf = (...names: string[]) => {
  const workbook = unpack(buildXlsxWorkbook(new Map(names.map((name) => [name, []]))))['xl/workbook.xml']!;
  return [...workbook.matchAll(/sheet name="([^"]*)"/g)].map((match) => match[1]);
};

test('numbers can be summed, texts stay as they are, the heading is bold', () => {
  const sheet = sheetOf(
    ['Form no', 2026, null],
    ['0042', 1500.0, 12.5],
    ['A & B <C> "D" \'E\'\u0007 \ud83d', -3, Number.NaN],
  );
  const cells = [...sheet.matchAll(/<c r="(\w+)" s="(\d)"(?: t="inlineStr")?>(.*?)<\/c>/g)];
  const text = (content: string) => `<is><t xml:space="preserve">${content}</t></is>`;
  expect(cells.map((match) => match.slice(1))).toEqual([
    ['A1', '1', text('Form no')],
    ['B1', '1', text('2026')],
    ['C1', '1', text('')],
    ['A2', '0', text('0042')],
    ['B2', '4', '<v>1500</v>'],
    ['C2', '3', '<v>12.5</v>'],
    ['A3', '0', text("A &amp; B &lt;C&gt; &quot;D&quot; 'E' ")],
    ['B3', '4', '<v>-3</v>'],
    ['C3', '0', text('NaN')],
  ]);
});

/** What Excel shows in the cells below the heading: its number format, and the number or text in it. */
function shownCells(...row: SheetRows[number]) {
  const parts = unpack(buildXlsxWorkbook(new Map([['Kasa', [[], row]]])));
  const styles = parts['xl/styles.xml']!;
  const codes = new Map(
    [...styles.matchAll(/numFmtId="(\d+)" formatCode="([^"]*)"/g)].map((m) => [m[1], m[2]]),
  );
  const looks = [...styles.split('<cellXfs')[1]!.matchAll(/<xf numFmtId="(\d+)"/g)].map((match) => match[1]!);
  const cells = parts['xl/worksheets/sheet1.xml']!.matchAll(/<c r="\w+" s="(\d+)".*?>([^<]+)</g);
  return [...cells].map(([, style, content]) => {
    const look = looks[Number(style)]!;
    return [codes.get(look) ?? look, content];
  });
}

test('only what shows decimals has a comma', () => {
  const formats = (...numbers: number[]) => shownCells(...numbers).map(([format]) => format);
  expect(formats(34_200, 0, -3, 12.001, -19.995)).toEqual(Array(5).fill('3'));
  expect(formats(2.5, -0.01)).toEqual(['#,##0.##', '#,##0.##']);
});

test('dates are those of Turkey, in order, and midnight is a day alone', () => {
  const typed = (year: number) => new Date(new Date('2026-01-02T12:00:00+03:00').setUTCFullYear(year));
  const cells = shownCells(
    new Date('2027-01-02T00:00:00+03:00'),
    new Date('2027-01-02T14:30:59+03:00'),
    new Date('2027-01-02T23:59:00+03:00'),
    // Summer time, and before the first day that a computer's clock knows.
    new Date('2015-07-01T00:00:00+03:00'),
    new Date('1969-03-01T00:00:00+02:00'),
    typed(26),
    typed(20_266),
  );
  expect(cells).toEqual([
    ['dd.mm.yyyy', '46389'],
    ['dd.mm.yyyy hh:mm', `${46389 + 14.5 / 24}`],
    ['dd.mm.yyyy hh:mm', `${46389 + 1439 / 1440}`],
    ['dd.mm.yyyy', '42186'],
    ['dd.mm.yyyy', '25263'],
    ['0', expect.stringMatching(/^02\.01\.26 /)],
    ['0', '02.01.20266 12:00'],
  ]);
});

test('columns are as wide as their longest text, from 10 to 48', () => {
  const widths = [...sheetOf(['Ad'], ['x', 'y'.repeat(20), 'z'.repeat(100)]).matchAll(/ width="(\d+)"/g)];
  expect(widths.map((match) => match[1])).toEqual(['10', '22', '48']);
  expect(sheetOf(['Gün', 'An'], [momentAt(2027, 1, 2), momentAt(2027, 1, 2, 9)])).toMatch(
    / width="12" .* width="18" /,
  );
  expect(sheetOf()).toMatch(/main"><sheetData><\/sheetData><\/worksheet>$/);
  expect([1, 26, 27, 52, 53, 702, 703].map(columnLetters)).toEqual(['A', 'Z', 'AA', 'AZ', 'BA', 'ZZ', 'AAA']);
});

test('printed on A4, each row is whole: across the paper where it is long', () => {
  const printed = (...columns: number[]) => {
    const sheet = sheetOf(columns.map((length) => 'x'.repeat(length)));
    expect(sheet).toMatch(/<worksheet [^>]*><sheetPr><pageSetUpPr fitToPage="1"\/><\/sheetPr><cols>/);
    return /<\/sheetData><pageSetup paperSize="9" fitToHeight="0" orientation="(\w+)"\/><\/worksheet>$/.exec(
      sheet,
    )?.[1];
  };
  expect([printed(46, 46, 12), printed(46, 46, 13)]).toEqual(['portrait', 'landscape']);
});

test('every sheet gets a name of its own that spreadsheet programs accept', () => {
  const long = 'Uzun bir firmanın kasa hareketleri';
  expect(namesOf('Kasa/Banka', 'Kasa:Banka', '???', '[]', `${long} 1`, `${long} 2`, 'Gelir & gider')).toEqual(
    [
      'Kasa Banka',
      'Kasa Banka 2',
      'Sayfa',
      '2',
      'Uzun bir firmanın kasa hareketl',
      'Uzun bir firmanın kasa hareke 2',
      'Gelir &amp; gider',
    ],
  );
});

test('every part is announced and every relationship leads to one', () => {
  const parts = unpack(
    buildXlsxWorkbook(
      new Map([
        ['Bir', []],
        ['İki', []],
      ]),
    ),
  );
  expect(Object.keys(parts)).toEqual([
    '[Content_Types].xml',
    '_rels/.rels',
    'xl/workbook.xml',
    'xl/_rels/workbook.xml.rels',
    'xl/styles.xml',
    'xl/worksheets/sheet1.xml',
    'xl/worksheets/sheet2.xml',
  ]);
  const announced = [...parts['[Content_Types].xml']!.matchAll(/PartName="\/([^"]+)"/g)].map((m) => m[1]!);
  const related = [...parts['xl/_rels/workbook.xml.rels']!.matchAll(/Target="([^"]+)"/g)].map((m) => m[1]!);
  expect(announced.filter((path) => !(path in parts))).toEqual([]);
  expect(related.map((path) => `xl/${path}`).filter((path) => !(path in parts))).toEqual([]);
});

test('a long sheet, written in pieces, is whole, and the file says the same of each part twice', () => {
  const rows = Array.from({ length: 1_234 }, (_, index) => [`Vana ${index + 1}`]);
  const workbook = buildXlsxWorkbook(new Map([['Stok', rows]]));
  const sheet = unpack(workbook)['xl/worksheets/sheet1.xml']!;
  const found = [...sheet.matchAll(/<row r="(\d+)"><c r="A\1"[^>]*><is><t [^>]*>Vana (\d+)</g)];
  expect(found.map((match) => [match[1], match[2]])).toEqual(rows.map((_, at) => [`${at + 1}`, `${at + 1}`]));

  // Version, flags, method, time: before the part, and in the list at the end.
  const file = Buffer.from(workbook);
  const listed = [...file.toString('hex').matchAll(/504b0102/g)].map((match) => match.index / 2);
  const places = listed.map((at) => file.readUInt32LE(at + 42));
  expect(places).toHaveLength(6);
  expect(places.map((at) => file.toString('hex', at + 4, at + 14))).toEqual(
    listed.map((at) => file.toString('hex', at + 6, at + 16)),
  );
});

test('a template keeps its text columns as text, filled in or not', () => {
  const template = buildTemplateWorkbook({
    sheetName: 'Müşteriler',
    rows: [
      ['Ad', 'Adres', 'Not', 'Telefon'],
      ['Ayşe', '', '', '0555'],
    ],
    widths: [24, 18.5],
    textColumns: new Set([3]),
  });
  const sheet = unpack(template)['xl/worksheets/sheet1.xml']!;
  expect([...sheet.matchAll(/<col [^>]*?width=([^>]*)\/>/g)].map((match) => match[1])).toEqual([
    '"24.0" customWidth="1"',
    '"18.5" customWidth="1"',
    '"14.0" customWidth="1"',
    '"14.0" style="2" customWidth="1"',
  ]);
  expect(sheet).toContain('<c r="D2" s="2" t="inlineStr">');
  expect(sheet).toContain('<c r="A2" s="0" t="inlineStr">');
});
