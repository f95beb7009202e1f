/*
 * Writes the fixed XML parts of an .xlsx package and joins them with sheets that were packed
 * beforehand. A caller turns the content of each sheet into a part with `packedSheet`, then hands
 * them all to `zipWorkbook`, which numbers them from 1 by position. That number ties together a
 * sheet's path, content type, relationship and workbook entry, so all of these must follow the
 * same order. `zipped` lays the compressed pieces end to end without packing them again.
 */
import { Zip, type ZipInputFile } from 'fflate';
import { type PackedPart, packedPart } from '#/kit/xlsx/packedPart';
import { xmlText } from '#/kit/xlsx/xmlText';

export const xlsxMime = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

interface Worksheet {
  /**
   * Plain text: it is escaped when the workbook part is written.
   */
  name: string;
  part: PackedPart;
}

const declaration = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>\n';
const spreadsheet = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main';
const relations = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships';
const packageRelations = 'http://schemas.openxmlformats.org/package/2006/relationships';
const contentTypes = 'http://schemas.openxmlformats.org/package/2006/content-types';
const typePrefix = 'application/vnd.openxmlformats-';

/**
 * `rest` has to close the element. By default it does so at once; a caller with more attributes or
 * children brings its own ending.
 */
const cellFormat = (numFmtId: number, fontId: number, rest = '/>') =>
  `<xf numFmtId="${numFmtId}" fontId="${fontId}" fillId="0" borderId="0" xfId="0"${rest}`;
const numberFormat = (id: number) => cellFormat(id, 0, ' applyNumberFormat="1"/>');
/** On the left, as the texts beside it. */
const dateFormat = (id: number) =>
  cellFormat(id, 0, ' applyNumberFormat="1" applyAlignment="1"><alignment horizontal="left"/></xf>');

/**
 * The count is written by hand and must match the entries. The ids are what `stylesXml` refers to.
 */
const ownFormats = [
  '<numFmts count="3"><numFmt numFmtId="164" formatCode="#,##0.##"/>',
  '<numFmt numFmtId="165" formatCode="dd.mm.yyyy"/>',
  '<numFmt numFmtId="166" formatCode="dd.mm.yyyy hh:mm"/></numFmts>',
].join('');

/** The formats stand in the order of `cellStyles`. */
function stylesXml(withNumbers: boolean): string {
  // A cell names its format by its position here: 0 is plain, 1 is bold, and 3 to 6 exist only
  // with numbers. Inserting one in the middle would restyle every cell that points behind it.
  const formats = [cellFormat(0, 0), cellFormat(0, 1, ' applyFont="1"/>'), numberFormat(49)];
  // Excel writes the comma of "#,##0.##" also where no decimals follow: whole numbers have a format without it.
  if (withNumbers) formats.push(numberFormat(164), numberFormat(3), dateFormat(165), dateFormat(166));
  const font = '<sz val="11"/><name val="Calibri"/>';
  // The file format prescribes the order of these elements, with the number formats first.
  return [
    `<styleSheet xmlns="${spreadsheet}">`,
    withNumbers ? ownFormats : '',
    `<fonts count="2"><font>${font}</font><font><b/>${font}</font></fonts>`,
    '<fills count="2"><fill><patternFill patternType="none"/></fill><fill><patternFill patternType="gray125"/></fill></fills>',
    '<borders count="1"><border><left/><right/><top/><bottom/><diagonal/></border></borders>',
    '<cellStyleXfs count="1"><xf numFmtId="0" fontId="0" fillId="0" borderId="0"/></cellStyleXfs>',
    `<cellXfs count="${formats.length}">${formats.join('')}</cellXfs>`,
    '<cellStyles count="1"><cellStyle name="Normal" xfId="0" builtinId="0"/></cellStyles></styleSheet>',
  ].join('');
}

const relationship = (id: number, type: string, target: string) =>
  `<Relationship Id="rId${id}" Type="${relations}/${type}" Target="${target}"/>`;
const relationships = (content: string) =>
  `<Relationships xmlns="${packageRelations}">${content}</Relationships>`;
const override = (part: string, type: string) =>
  `<Override PartName="/xl/${part}.xml" ContentType="${typePrefix}officedocument.spreadsheetml.${type}+xml"/>`;

/** A sheet, from what stands in its `worksheet` element. */
export const packedSheet = (content: Iterable<string>): PackedPart => packedPart(inWorksheet(content));

/**
 * Hands on one text at a time, so the packer never needs the whole sheet in memory.
 */
function* inWorksheet(content: Iterable<string>): Generator<string> {
  yield `${declaration}<worksheet xmlns="${spreadsheet}">`;
  yield* content;
  yield '</worksheet>';
}

/** An .xlsx file of its packed sheets. */
export function zipWorkbook(
  sheets: readonly Worksheet[],
  { withNumbers }: { withNumbers: boolean },
): Uint8Array<ArrayBuffer> {
  const each = (write: (number: number, sheet: Worksheet) => string) =>
    sheets.map((sheet, index) => write(index + 1, sheet)).join('');

  // With two sheets, the sheets take rId1 and rId2 and the styles rId3. The styles come last so
  // that a sheet's relationship id equals its number.
  const texts: [path: string, xml: string][] = [
    [
      '[Content_Types].xml',
      `<Types xmlns="${contentTypes}"><Default Extension="rels" ContentType="${typePrefix}package.relationships+xml"/><Default Extension="xml" ContentType="application/xml"/>${override('workbook', 'sheet.main')}${each((number) => override(`worksheets/sheet${number}`, 'worksheet'))}${override('styles', 'styles')}</Types>`,
    ],
    ['_rels/.rels', relationships(relationship(1, 'officeDocument', 'xl/workbook.xml'))],
    [
      'xl/workbook.xml',
      `<workbook xmlns="${spreadsheet}" xmlns:r="${relations}"><sheets>${each(
        (number, { name }) => `<sheet name="${xmlText(name)}" sheetId="${number}" r:id="rId${number}"/>`,
      )}</sheets></workbook>`,
    ],
    [
      'xl/_rels/workbook.xml.rels',
      relationships(
        each((number) => relationship(number, 'worksheet', `worksheets/sheet${number}.xml`)) +
          relationship(sheets.length + 1, 'styles', 'styles.xml'),
      ),
    ],
    ['xl/styles.xml', stylesXml(withNumbers)],
  ];
  // The declaration is added here for the fixed parts; the sheets already got theirs in
  // `inWorksheet`.
  return zipped([
    ...texts.map(([path, xml]): [string, PackedPart] => [path, packedPart([declaration + xml])]),
    ...sheets.map(({ part }, index): [string, PackedPart] => [`xl/worksheets/sheet${index + 1}.xml`, part]),
  ]);
}

function zipped(parts: readonly [path: string, part: PackedPart][]): Uint8Array<ArrayBuffer> {
  const written: Uint8Array[] = [];
  const zip = new Zip((error, piece) => {
    if (error) throw error;
    written.push(piece);
  });
  // The sizes follow the data. The packer notes that before each part, but not in the list at the end, and strict
  // programs take a file for damaged where the two differ.
  const entry = { flag: 4, mtime: Date.now(), os: 3, attrs: 0o100644 << 16 };
  // Takes `pieces` out, so that only size, checksum and compression go into the entry.
  for (const [filename, { pieces, ...part }] of parts) {
    const file: ZipInputFile = { filename, ...part, ...entry };
    // Has to come before the pieces: adding the file is what gives it the `ondata` called below.
    zip.add(file);
    pieces.forEach((piece, index) => {
      // The flag on the last piece ends the part, so a part needs at least one piece.
      file.ondata!(null, piece, index === pieces.length - 1);
    });
  }
  // Writes the list of parts that closes the archive, so the length can be added up only after
  // this.
  zip.end();

  // Pieces of 30, 500 and 70 bytes make 600, and start at 0, 30 and 530.
  const whole = new Uint8Array(written.reduce((length, piece) => length + piece.length, 0));
  let end = 0;
  for (const piece of written) {
    whole.set(piece, end);
    end += piece.length;
  }
  return whole;
}
