/*
 * Turns the XML of a sheet into rows of texts in one pass over its events, without building a
 * tree. `readXlsxRows` first fetches the two tables that cells point into by index, shared texts
 * and number looks, because a cell becomes text as soon as it closes. In `readSheet` the handlers
 * share `path`, `row`, `cell` and `content`: an opening tag starts a row or a cell, text gathers
 * in it, and the closing tag puts the result in its place.
 */
import { cellText, columnIndexOfReference } from '#/kit/xlsx/cellText';
import { forEachXmlEvent } from '#/kit/xlsx/forEachXmlEvent';
import { brokenFile, ImportFileError } from '#/kit/xlsx/ImportFileError';
import { readNumberLooks } from '#/kit/xlsx/numberLooks';
import { PlacedList } from '#/kit/xlsx/PlacedList';
import { RichText } from '#/kit/xlsx/RichText';
import { Workbook } from '#/kit/xlsx/Workbook';

export type TextRow = readonly string[];

const mostRows = 1_048_576;
const mostColumns = 16_384;
/** In letters. One long text can be named by every cell of a small file, and a far column makes thousands of cells. */
const mostContent = 50_000_000;
/**
 * Charged for each cell besides its text, so that empty ones count too: a row of 16,384 costs at
 * least 163,840.
 */
const lettersPerCell = 10;

/**
 * One array stands for all empty rows, which keeps long empty stretches cheap.
 */
const noCells: TextRow = [];

/** The first filled sheet as texts, empty ones where a cell is missing. Formulas give what they last came to. */
export function readXlsxRows(file: Uint8Array): TextRow[] {
  const workbook = new Workbook(file);
  const sheet = workbook.firstSheet();
  // Covers both no sheet and a part of zero bytes.
  if (!sheet?.length) throw new ImportFileError('Excel dosyasında sayfa bulunamadı.');
  const texts = workbook.part('xl/sharedStrings.xml');
  const styles = workbook.part('xl/styles.xml');
  return readSheet(sheet, {
    shared: texts ? readSharedTexts(texts) : [],
    looks: styles ? readNumberLooks(styles) : [],
  });
}

/** How many sheets hold anything that people see: only the first of them is read. */
export const countFilledSheets = (file: Uint8Array) => new Workbook(file).countFilledSheets();

function readSharedTexts(xml: Uint8Array): string[] {
  const texts: string[] = [];
  let item: RichText | undefined;
  forEachXmlEvent(xml, {
    open(name) {
      if (name === 'si') item = new RichText();
      else item?.open(name);
    },
    close(name) {
      if (name === 'si' && item) {
        // An empty item is added too, since cells refer to these texts by position.
        texts.push(item.value);
        item = undefined;
      } else item?.close();
    },
    text: (text) => item?.text(text),
  });
  return texts;
}

interface Cell {
  kind: string | undefined;
  style: string | undefined;
  column: number | undefined;
  /** Undefined until the cell's own value comes. */
  value?: string;
  inline?: RichText;
}

function readSheet(xml: Uint8Array, workbook: Parameters<typeof cellText>[2]): TextRow[] {
  const rows = new PlacedList(noCells, mostRows);
  const path: string[] = [];
  let row: { index: number | undefined; cells: PlacedList<string> } | undefined;
  let cell: Cell | undefined;
  let content = 0;

  function finishRow() {
    const cells = row!.cells.items;
    // A text of 1,000,000 letters named once in each row costs 1,000,010 a row, so the fiftieth
    // row goes over the limit.
    for (const text of cells) content += lettersPerCell + text.length;
    if (content > mostContent) throw brokenFile();
    rows.put(cells.length > 0 ? cells : noCells, row!.index);
    row = undefined;
  }
  function finishCell(done: Cell) {
    const { kind, column, value = '', inline } = done;
    row?.cells.put(kind === 'inlineStr' ? (inline?.value ?? '') : cellText(value, done, workbook), column);
    cell = undefined;
  }

  forEachXmlEvent(xml, {
    open(name, { r, s, t }) {
      const parent = path.at(-1);
      path.push(name);
      if (name === 'row') {
        // Rows count from 1, places from 0: "4" gives 3. Without a usable number the place stays
        // undefined.
        const index = r !== undefined && /^\d+$/.test(r) ? Number(r) - 1 : undefined;
        row = { index, cells: new PlacedList('', mostColumns) };
      } else if (name === 'c' && parent === 'row') {
        cell = { kind: t, style: s, column: r === undefined ? undefined : columnIndexOfReference(r) };
      } else if (cell && parent === 'c') {
        // Gives `+=` in `text` a string to start from.
        if (name === 'v' && cell.value === undefined) cell.value = '';
        if (name === 'is') cell.inline ??= new RichText();
      } else cell?.inline?.open(name);
    },
    text(text) {
      if (!cell) return;
      if (path.at(-1) === 'v') cell.value += text;
      else cell.inline?.text(text);
    },
    close(name) {
      // From here on the end of the path is the parent of the closing element.
      path.pop();
      if (name === 'row' && row) finishRow();
      else if (name === 'c' && cell && path.at(-1) === 'row') finishCell(cell);
      else if (path.at(-1) !== 'c') cell?.inline?.close();
    },
  });
  return rows.items;
}
