/*
 * Sorts the product rows of a sheet into new cards, products the stock already has, and rows with
 * an error. Rows that are no product are dropped first, the rest are grouped by name, and then
 * each is checked in sheet order. readCard turns the cells into card fields, and check compares
 * these with the stock and with the rows before it. The sets of seen keys fill up on the way, so
 * the order of the rows decides which of two equal ones is the repeat. A bad cell throws
 * WrongCell, which ends that row and not the import.
 */
import { parseMoneyText } from '#/kit/text/money';
import { groupedBy } from '#/kit/text/order';
import type { TextRow } from '#/kit/xlsx/readXlsxRows';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import { nameKey } from '#/model/stockSearch';
import { foreignCurrencyOf } from '#/reports/import/columnName';
import {
  holdsNothing,
  isBlankRow,
  isTotalName,
  normalizeImportText,
  parseWholeLira,
} from '#/reports/import/importCells';
import type { ImportTable } from '#/reports/import/readImportTable';
import { parseImportVat } from '#/reports/import/stock/parseImportVat';
import type { StockColumn, StockColumns } from '#/reports/import/stock/stockColumns';
import { isTemplateExample } from '#/reports/import/stock/stockTemplate';

/** `row` is the row's number in the sheet. */
export type StockImportRow =
  | { row: number; state: 'yeni'; card: StockCardRecord; vatNote: string }
  | { row: number; state: 'varOlan' }
  | { row: number; state: 'hatali'; message: string };

/**
 * The left word is what the card stores. The names on the right are split at spaces and compared
 * with normalized text, so they have to be written in that form: "takim", not "takım".
 */
const unitNames: readonly [unit: string, names: string][] = [
  ['adet', 'adet ad tane pcs'],
  ['metre', 'metre mt m'],
  ['kg', 'kg kilo kilogram'],
  ['litre', 'litre lt l'],
  ['paket', 'paket pk pkt kutu'],
  ['takım', 'takim tk set'],
];
const unitsByName = new Map(
  unitNames.flatMap(([unit, names]) => names.split(' ').map((name) => [name, unit] as const)),
);

/** "m²" is no "m": its raised number has to count. */
const unitNamed = (name: string) => unitsByName.get(normalizeImportText(name.normalize('NFKC')));
/** "45 mt" is 45 metres. */
const unitAtEnd = /\s*\p{L}[^\d\s]*$/u;
/**
 * "3 Pkt" gives "paket"; "25" has no letters at its end and "5 koli" has an unknown unit, so both
 * give undefined.
 */
const unitBehind = (quantity: string) => unitNamed(unitAtEnd.exec(quantity)?.[0] ?? '');

/**
 * Empty keys are dropped. Otherwise one card without a code would make each row without a code
 * look like a known product.
 */
const keysOf = (cards: readonly StockCardRecord[], keyOf: (card: StockCardRecord) => string) =>
  new Set(cards.map(keyOf).filter(Boolean));

/** "Dirsek" in three sizes is three products: "Dirsek 3/4"". */
const wholeName = ({ ad, marka, model }: Pick<StockCardRecord, 'ad' | 'marka' | 'model'>) =>
  [marka, model].reduce((name, part) => (name.includes(part) ? name : `${name} ${part}`), ad);

/** True for the second and every later one. */
function isRepeated(seen: Set<string>, key: string): boolean {
  // Rows without a code or barcode are no repeats of each other. A new key is noted here, so
  // asking twice for the same row would report a repeat.
  if (key === '' || !seen.has(key)) {
    seen.add(key);
    return false;
  }
  return true;
}

/**
 * Its message is what the user reads beside the row.
 */
class WrongCell extends Error {}

/** An empty cell is 0. */
function amountIn(cell: string, read: (text: string) => number | null, problem: string): number {
  const amount = cell === '' ? 0 : read(cell);
  if (amount === null || amount < 0) throw new WrongCell(problem);
  return amount;
}

interface StockImport extends StockColumns {
  table: ImportTable;
  /** The archived ones too. */
  existing: readonly StockCardRecord[];
  /**
   * Called once for each row that becomes a card, and not for the others.
   */
  newId: () => string;
}

/** What becomes of each row: a new card, nothing since the product is there, or a word about what is wrong. */
export function checkStockImportRows({
  table,
  headerRow,
  roles,
  existing,
  newId,
}: StockImport): StockImportRow[] {
  if (!roles.includes('ad')) return [];
  // A card is known by its plain name and by the one with brand and model, since another file may
  // need the longer one to tell two products apart.
  const known = {
    codes: keysOf(existing, ({ kod }) => nameKey(kod)),
    names: new Set(existing.flatMap((card) => [nameKey(card.ad), nameKey(wholeName(card))])),
    barcodes: keysOf(existing, ({ barkod }) => barkod.trim()),
  };
  const seen = { codes: new Set<string>(), names: new Set<string>(), barcodes: new Set<string>() };

  const nameIn = (cells: TextRow) => cells[roles.indexOf('ad')] ?? '';
  const isNoProduct = (cells: TextRow) =>
    isBlankRow(cells) || isTemplateExample(cells) || isTotalName(nameIn(cells));
  // The sheet's number is taken before rows are dropped, so it stays right after a blank row. With
  // the names at index 0 the first product is row 2; with headerRow -1 the row at index 0 counts
  // as well.
  const products = table.flatMap((cells, index) =>
    index <= headerRow || isNoProduct(cells) ? [] : [{ row: index + 1, cells }],
  );
  // Grouped before any row is checked, so the first of two "Dirsek" rows gets its longer name too.
  const byName = groupedBy(products, ({ cells }) => nameKey(nameIn(cells)));

  function check(cells: TextRow, row: number): StockImportRow {
    const currency = foreignCurrencyOf(cells, table[headerRow] ?? [], roles);
    const { card, vatNote } = readCard(cells, roles, currency);
    const { kod, barkod } = card;
    const isAlone = byName.get(nameKey(card.ad))?.length === 1;
    const ad = isAlone ? card.ad : wholeName(card);
    const [code, name] = [nameKey(kod), nameKey(ad)];
    // Repeats of a code or barcode are looked for before the stock is. A second row with a known
    // code is therefore an error, while a second row with just a known name is "varOlan" again.
    if (isRepeated(seen.codes, code)) throw new WrongCell(`Stok kodu dosyada iki kez: ${kod}`);
    if (isRepeated(seen.barcodes, barkod)) throw new WrongCell(`Barkod dosyada iki kez: ${barkod}`);
    const isKnown = known.names.has(name) || known.names.has(nameKey(wholeName(card)));
    if (isKnown || known.codes.has(code) || known.barcodes.has(barkod)) {
      return { row, state: 'varOlan' };
    }
    if (isRepeated(seen.names, name)) throw new WrongCell(`Aynı ad dosyada iki kez: ${ad}`);
    return { row, state: 'yeni', card: stockCard.read(newId(), { ...card, ad }, new Date()), vatNote };
  }

  return products.map(({ cells, row }) => {
    try {
      return check(cells, row);
    } catch (problem) {
      // Any other error is no fault of the sheet and ends the whole check.
      if (!(problem instanceof WrongCell)) throw problem;
      return { row, state: 'hatali', message: problem.message };
    }
  });
}

/** `currency`: what the prices are in, if not in lira. */
function readCard(cells: TextRow, roles: readonly StockColumn[], currency: string) {
  const cell = (role: StockColumn) => {
    const text = cells[roles.indexOf(role)] ?? '';
    // "yok" or "-" counts as empty, but not for VAT: there an empty cell means 20, and "yok" has
    // to be reported instead. A role without a column also reads as empty.
    return role !== 'kdv' && holdsNothing(text) ? '' : text;
  };
  const ad = cell('ad');
  if (ad === '') throw new WrongCell('Ürün adı yok');
  // The unit's own column goes first, then the word behind the quantity, then "adet". "45 mt"
  // without a unit column gives "metre".
  const birim = cell('birim') === '' ? (unitBehind(cell('miktar')) ?? 'adet') : unitNamed(cell('birim'));
  if (!birim) throw new WrongCell(`Birim tanınmadı: ${cell('birim')}`);
  // The unit is cut off just when it is the card's own. "5 kg" of a product in "adet" keeps its
  // letters and so can't be read as a number.
  const quantity = (text: string) =>
    parseMoneyText(unitBehind(text) === birim ? text.replace(unitAtEnd, '') : text);
  const miktar = amountIn(cell('miktar'), quantity, `Miktar okunamadı: ${cell('miktar')}`);
  const price = (text: string) => {
    // The currency is put behind a readable price so that parseWholeLira refuses it: 410 becomes
    // "410 USD". A price of 0 stays as it is, being 0 in any money.
    const said = currency && parseWholeLira(text) ? `${text} ${currency}` : text;
    return amountIn(said, parseWholeLira, `Fiyat okunamadı: ${said}`);
  };
  const alisFiyati = price(cell('alis'));
  const satisFiyati = price(cell('satis'));
  const vat = parseImportVat(cell('kdv'));
  if (!vat) throw new WrongCell(`KDV 0, 1, 10 ya da 20 olmalı: ${cell('kdv')}`);
  const kritik = amountIn(cell('kritik'), quantity, `Uyarı sınırı okunamadı: ${cell('kritik')}`);
  return {
    card: {
      ad,
      birim,
      miktar,
      alisFiyati,
      satisFiyati,
      kritik,
      kdv: vat.rate,
      kod: cell('kod'),
      barkod: cell('barkod').replaceAll(' ', ''),
      marka: cell('marka'),
      model: cell('model'),
      kategori: cell('kategori'),
      kaynak: 'excel',
    },
    vatNote: vat.instead === undefined ? '' : `KDV %${vat.instead} → %${vat.rate}`,
  };
}
