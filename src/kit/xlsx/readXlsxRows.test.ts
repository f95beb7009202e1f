/*
 * Builds small workbooks in memory, mostly by zipping hand-written XML, and checks the rows, the
 * count of filled sheets and the errors that come back. The helpers nest: `word` puts one text
 * cell into `sheet`, and `readSheet` zips rows together with a table of shared texts before it
 * reads them. Most cases write just the parts they are about, so they also show what the reader
 * does when the others are absent. The last group gives it damaged or oversized input and expects
 * either an error or the content that is really there.
 */
import { strToU8, zipSync } from 'fflate';
import { describe, expect, test } from 'vitest';
import { buildXlsxWorkbook } from '#/kit/xlsx/buildXlsxWorkbook';
import { countFilledSheets, readXlsxRows } from '#/kit/xlsx/readXlsxRows';

/**
 * The packer takes bytes, so each XML text is encoded as UTF-8 under its path.
 */
const zip = (parts: Record<string, string>) =>
  zipSync(Object.fromEntries(Object.entries(parts).map(([path, xml]) => [path, strToU8(xml)])));
const sheet = (rows: string) => `<worksheet><sheetData>${rows}</sheetData></worksheet>`;
const word = (text: string) => sheet(`<row><c t="str"><v>${text}</v></c></row>`);
/**
 * `texts` takes whole `<si>` elements. Left out, the table is there but empty, and a shared index
 * finds nothing.
 */
const readSheet = (rows: string, texts = '') =>
  readXlsxRows(
    zip({ 'xl/worksheets/sheet1.xml': sheet(rows), 'xl/sharedStrings.xml': `<sst>${texts}</sst>` }),
  );

/**
 * Given to `toThrow` as a string, this has to be contained in the message.
 */
const broken = 'Dosya açılamadı; bozuk ya da Excel dosyası değil.';

test('reads what we write', () => {
  const rows = [
    ['Ürün & "adı"', 'Miktar'],
    ['Küresel vana 1/2"', 12.5],
  ];
  const workbook = buildXlsxWorkbook(new Map([['Stok', rows]]));
  // The number comes back as the text "12,5", because the reader gives texts whatever the cell
  // held.
  expect(readXlsxRows(workbook)).toEqual([rows[0], ['Küresel vana 1/2"', '12,5']]);
});

test('the sheet that stands first in the program, whatever its file is called', () => {
  // The workbook names relation x before y, so sheet2 is first, although sheet10 would win by the
  // order of the file names.
  const sheets = {
    'xl/worksheets/sheet2.xml': word('ikinci'),
    'xl/worksheets/sheet10.xml': word('onuncu'),
    'xl/workbook.xml':
      '<workbook><sheets><sheet name="a" sheetId="7" r:id="x"/><sheet name="b" r:id="y"/></sheets></workbook>',
  };
  // The relations stand the other way round, y before x. A reader that took the first relation
  // instead of following the id would find "onuncu".
  const relations = (target: string) =>
    `<Relationships><Relationship Id="y" Target="worksheets/sheet10.xml"/><Relationship Id="x" Target="${target}"/></Relationships>`;
  // A target may be relative to the folder of the workbook part or start with a slash at the root
  // of the archive. Both lead to the same sheet.
  for (const target of ['worksheets/sheet2.xml', '/xl/worksheets/sheet2.xml']) {
    const rels = { 'xl/_rels/workbook.xml.rels': relations(target) };
    expect(readXlsxRows(zip({ ...sheets, ...rels }))).toEqual([['ikinci']]);
  }
  // Without a table of contents, or with a damaged one, the names decide: 10 stands before 2.
  expect(readXlsxRows(zip(sheets))).toEqual([['onuncu']]);
  expect(readXlsxRows(zip({ ...sheets, 'xl/_rels/workbook.xml.rels': '<Relat' }))).toEqual([['onuncu']]);
});

test('hidden and empty sheets are passed over, and the filled ones counted', () => {
  // Three ways to hold nothing: a cell with only a style, a formula that came to an empty text,
  // and a single space. None of them makes a sheet filled.
  const empty = sheet('<row><c s="1"/><c t="str"><f>""</f><v></v></c><c t="str"><v> </v></c></row>');
  // Two filled but hidden sheets and an empty one stand before "2025", so the reader must skip all
  // three. Of the six, only "2025" and "2026" are both visible and filled, which gives the count
  // of 2.
  const sheets = [
    ['hidden', word('gizli')],
    ['veryHidden', word('çok gizli')],
    ['visible', empty],
    ['visible', word('2025')],
    ['visible', sheet('<row><c t="inlineStr"><is><t xml:space="preserve">2026</t></is></c></row>')],
    ['visible', empty],
  ] as const;
  // Numbers start at 1 and serve as relation id and file name alike: the sheet at index 3 is r4
  // and 4.xml.
  const each = (write: (number: number, state: string) => string) =>
    sheets.map(([state], index) => write(index + 1, state)).join('');
  const file = zip({
    'xl/workbook.xml': `<workbook>${each((number, state) => `<sheet state="${state}" r:id="r${number}"/>`)}</workbook>`,
    'xl/_rels/workbook.xml.rels': `<Relationships>${each((number) => `<Relationship Id="r${number}" Target="worksheets/${number}.xml"/>`)}</Relationships>`,
    ...Object.fromEntries(sheets.map(([, xml], index) => [`xl/worksheets/${index + 1}.xml`, xml])),
  });
  expect(readXlsxRows(file)).toEqual([['2025']]);
  expect(countFilledSheets(file)).toBe(2);
});

test('a number reads as people see it', () => {
  // The codes go into an XML attribute as they stand, hence `&quot;`. Day 46144 is 2 May 2026, and
  // the .75 in 46001.75 is a time of day that the date leaves out. A phone number in a date format
  // is far beyond the last date and stays a number.
  const rows: [format: string, stored: string, text: string][] = [
    // Typed as "2.5".
    ['d\\.mmm', '46144', '02.05.2026'],
    ['[$-41F]d mmmm yyyy;@', '46001.75', '10.12.2025'],
    ['dd.mm.yyyy', '1', '01.01.1900'],
    ['dd.mm.yyyy', '5321112233', '5321112233'],
    ['#,##0.00\\ [$€-407]', '45', '45 €'],
    ['&quot;$&quot;#,##0.00', '45.5', '45,5 $'],
    ['#,##0.00\\ [$€-407]', '0', '0'],
    ['[$₺-41F]#,##0.00;[Red]-[$₺-41F]#,##0.00', '45', '45'],
    ['_-* #,##0.00\\ _€_-;\\-* #,##0.00\\ _€_-', '45', '45'],
    ['0000000000', '20119390', '0020119390'],
    ['0.00&quot; adet&quot;', '2.5', '2,5'],
    ['General', '2.5', '2,5'],
    ['Standard', '25', '25'],
  ];
  // The index ties three things together: cell `s="3"` points to the fourth `xf`, which names
  // format 203, which is the fourth code.
  const formats = rows.map(([code], index) => `<numFmt numFmtId="${200 + index}" formatCode="${code}"/>`);
  const styles = rows.map((_, index) => `<xf numFmtId="${200 + index}"/>`);
  const cells = rows.map(([, stored], index) => `<c s="${index}"><v>${stored}</v></c>`);
  const read = (xml: string) =>
    readXlsxRows(
      zip({ 'xl/worksheets/a.xml': sheet(`<row>${cells.join('')}</row>`), 'xl/styles.xml': xml }),
    )[0];
  // The `xf` in `cellStyleXfs` is there to be ignored. If it were counted, each cell would take
  // the format of the row before its own.
  const whole = `<styleSheet><numFmts>${formats.join('')}</numFmts><cellStyleXfs><xf numFmtId="14"/></cellStyleXfs><cellXfs>${styles.join('')}</cellXfs></styleSheet>`;
  expect(read(whole)).toEqual(rows.map(([, , text]) => text));
  // Day 14 has no name, and damaged styles are none.
  expect(read('<styleSheet><cellXfs><xf numFmtId="14"/></cellXfs></styleSheet>')![0]).toBe('02.05.2026');
  // `cellXfs` is never closed, so no style applies and the stored number shows through.
  expect(read('<styleSheet><cellXfs>')![0]).toBe('46144');
});

test('elements may have a prefix', () => {
  // Puts the prefix into opening and closing tags alike: `<row>` becomes `<x:row>` and `</row>`
  // becomes `</x:row>`.
  const prefixed = sheet('<row><c t="str"><v>Vana</v></c></row>').replace(/<(\/?)/g, '<$1x:');
  expect(readXlsxRows(zip({ 'xl/worksheets/a.xml': prefixed }))).toEqual([['Vana']]);
});

test('cells and rows stand where they say', () => {
  const cell = (place: string, value: string) => `<c ${place} t="str"><v>${value}</v></c>`;
  // B1 and D1 leave gaps at A and C, and the cell without a place follows D as the fifth. Row 4
  // leaves two empty rows before it, and the row without a number comes after it. There "aa" in
  // small letters is the 27th column, with 26 empty texts before it.
  expect(
    readSheet(
      `<row r="1">${cell('r="B1"', 'b')}${cell('r="D1"', 'd')}${cell('', 'e')}</row><row r="4">${cell('', 'x')}</row><row>${cell('r="aa5"', 'y')}</row>`,
    ),
  ).toEqual([['', 'b', '', 'd', 'e'], [], [], ['x'], [...Array(26).fill(''), 'y']]);
});

// Numbers are written anew, so "1500.0" loses its zero, while a text such as "0,10" stays as it
// is. Shared index 1 is the second entry; an index past the end, or one that is no number, gives
// an empty text.
test.each([
  ['<c><v>1500.0</v></c>', '1500'],
  ['<c><v>-3</v></c>', '-3'],
  ['<c><v>0.5</v></c>', '0,5'],
  // "1,125" would be read as a thousand.
  ['<c><v>1.125</v></c>', '1,1250'],
  ['<c t="n"><v>5321112233</v></c>', '5321112233'],
  ['<c><f>A1*2</f><v>7</v></c>', '7'],
  ['<c t="str"><f>"a"</f><v>0,10</v></c>', '0,10'],
  ['<c t="e"><v>#YOK</v></c>', '#YOK'],
  ['<c t="b"><v>1</v></c>', 'DOĞRU'],
  ['<c t="b"><v>0</v></c>', 'YANLIŞ'],
  ['<c t="inlineStr"><is><r><t>iki</t></r><r><t xml:space="preserve"> söz</t></r></is></c>', 'iki söz'],
  ['<c t="s"><v>1</v></c>', 'Ayşe <Nur>'],
  ['<c t="s"><v>9</v></c>', ''],
  ['<c t="s"><v>x</v></c>', ''],
])('%s is "%s"', (cell, text) => {
  // The second entry joins its two runs into "Ayşe <Nur>", though one has prefixed tags and
  // escaped brackets. The reading aid in `rPh` is no part of the text.
  const texts =
    '<si><t>Ad</t></si><si><r><rPr><b/></rPr><t>Ayşe</t></r><x:r><x:t> &lt;Nur&gt;</x:t></x:r><rPh><t>yok</t></rPh></si>';
  // The second cell keeps the row from ending in an empty text, so an empty result can still be
  // seen in its place.
  expect(readSheet(`<row>${cell}<c t="str"><v>son</v></c></row>`, texts)).toEqual([[text, 'son']]);
});

describe('odd and hostile files', () => {
  const full = '<c t="str"><v>x</v></c>';

  // Whether the archive can't be opened, a place lies beyond the limits or the content adds up to
  // too much, the message is the same. Cutting 40 bytes off the end damages the closing records,
  // without which a zip file can't be read.
  test.each([
    ['no archive', strToU8('PK is how this text begins')],
    ['cut off', zip({ 'xl/worksheets/sheet1.xml': word('x') }).slice(0, -40)],
    ['a row beyond the last one', zip({ 'xl/worksheets/a.xml': sheet(`<row r="999999999">${full}</row>`) })],
    [
      'a column beyond the last one',
      zip({ 'xl/worksheets/a.xml': sheet('<row><c r="ZZZZ1"><v>1</v></c></row>') }),
    ],
    [
      'thousands of rows as wide as can be',
      zip({ 'xl/worksheets/a.xml': sheet('<row><c r="XFD1"><v>1</v></c></row>'.repeat(5000)) }),
    ],
    [
      'one long text in every cell',
      zip({
        'xl/sharedStrings.xml': `<sst><si><t>${'x'.repeat(1_000_000)}</t></si></sst>`,
        'xl/worksheets/a.xml': sheet('<row><c t="s"><v>0</v></c></row>'.repeat(100)),
      }),
    ],
  ])('%s', (_, file) => {
    expect(() => readXlsxRows(file)).toThrow(broken);
  });

  test('unpacks no more than a phone can hold', () => {
    const file = zip({ 'xl/worksheets/a.xml': word('x') });
    // The table of contents at the end says how large the sheet will be.
    const entry = file.findLastIndex(
      (_, at) => file[at] === 0x50 && file[at + 2] === 1 && file[at + 3] === 2,
    );
    // The unpacked size stands 24 bytes into the entry, lowest byte first. It now claims 1 GiB,
    // although the sheet itself is tiny.
    new DataView(file.buffer).setUint32(entry + 24, 2 ** 30, true);
    expect(() => readXlsxRows(file)).toThrow(broken);
  });

  test('a sheet coloured to its very end is as long as its content', () => {
    // The first of these rows says it is row 1, where "x" already stands; its empty cells must not
    // wipe that out.
    const rows = Array.from(
      { length: 50_000 },
      (_, index) => `<row r="${index + 1}"><c s="1"/><c s="1"/></row>`,
    );
    expect(readSheet(`<row>${full}</row>${rows.join('')}`)).toEqual([['x']]);
  });

  test('what a tiny file repeats takes no minutes', () => {
    // These names sort after a.xml and a2.xml, so the filled sheet is still the first.
    const sheets = Array.from({ length: 5000 }, (_, index) => [`xl/worksheets/b${index}.xml`, '<a/>']);
    // The format code opens 200,000 brackets and closes none, and a2.xml begins as many tags
    // without ending one. Searching to the end again from each of them would take time that grows
    // with the square of the length.
    const file = zip({
      'xl/styles.xml': `<a><numFmts><numFmt numFmtId="200" formatCode="${'[$'.repeat(200_000)}"/></numFmts><cellXfs><xf numFmtId="200"/></cellXfs></a>`,
      'xl/worksheets/a.xml': sheet(`<row>${full}</row>`),
      'xl/worksheets/a2.xml': '<t '.repeat(200_000),
      ...Object.fromEntries(sheets),
    });
    expect(readXlsxRows(file)).toEqual([['x']]);
    expect(countFilledSheets(file)).toBe(1);
  });

  test('no sheet, and a sheet that breaks off', () => {
    // An archive without any sheet and a sheet part of zero bytes give the same message.
    expect(() => readXlsxRows(zip({ 'a.txt': 'x' }))).toThrow('Excel dosyasında sayfa bulunamadı.');
    expect(() => readXlsxRows(zip({ 'xl/worksheets/a.xml': '' }))).toThrow(
      'Excel dosyasında sayfa bulunamadı.',
    );
    // A sheet that breaks off is an error, not a shorter list of rows.
    expect(() => readXlsxRows(zip({ 'xl/worksheets/a.xml': '<worksheet><row>' }))).toThrow(/unclosed/);
    // Entities that a document declares for itself are refused rather than filled in.
    const entities =
      '<!DOCTYPE a [<!ENTITY a "xxxxxxxxxx">]><worksheet><row><c><v>&a;</v></c></row></worksheet>';
    expect(() => readXlsxRows(zip({ 'xl/worksheets/a.xml': entities }))).toThrow(/entity/);
  });
});
