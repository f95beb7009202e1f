import { foldForSearch } from '#/kit/text/turkish';
import type { TextRow } from '#/kit/xlsx/readXlsxRows';

const isBlankCell = (text: string) => text.trim() === '';
export const isBlankRow = (row: TextRow) => row.every(isBlankCell);

/** For finding words in column names: "Ürün Adı (TL)" is "urun adi tl". */
export const normalizeImportText = (text: string) =>
  foldForSearch(text)
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();

/** The last row of many lists holds the sum of all: nobody's name, and no product's. */
export const isTotalName = (name: string) => /^((genel|ara) )?toplam$/.test(normalizeImportText(name));

/** What a column holds, by its name as `normalizeImportText` gives it. The first rule that fits counts. */
export type ColumnRules<Role> = readonly (readonly [role: Role, name: RegExp])[];

interface NamedColumns<Role> {
  /** The index of the row that holds the names. */
  headerRow: number;
  /** One for each column. */
  roles: (Role | 'kullanma')[];
  /** Whether a rule knows the column's name, be it as "kullanma". */
  isKnown: boolean[];
  /** How many names mean something else than "kullanma". */
  used: number;
}

/**
 * The names may stand below a title: of the first ten rows, the one that says most. Accounting programs write several
 * columns of one kind, as "Giriş Miktarı" and "Kalan Miktar". Where a role is `takenOnce`, the column whose rule stands
 * first has it, of two by one rule the first. Undefined where no name says anything.
 */
export function columnsByName<Role>(
  rows: readonly TextRow[],
  rules: ColumnRules<Role | 'kullanma'>,
  takenOnce: (role: Role | 'kullanma') => boolean,
): NamedColumns<Role> | undefined {
  const read = rows.slice(0, 10).map((row, headerRow) => {
    const names = row.map(normalizeImportText);
    const places = names.map((name) => rules.findIndex(([, pattern]) => pattern.test(name)));
    const roles = places.map((place) => rules[place]?.[0] ?? 'kullanma');
    const known = places.filter((place) => place >= 0).length;
    return { headerRow, places, roles, known, used: roles.filter((role) => role !== 'kullanma').length };
  });
  // Of rows that say as much the first, for products and customers stand below; but a title has a single known name.
  const [best] = read
    .filter(({ used }) => used > 0)
    .sort((a, b) => b.used - a.used || Number(b.known > 1) - Number(a.known > 1));
  if (!best) return undefined;
  const { headerRow, places, roles, used } = best;
  const surest = (role: Role | 'kullanma') =>
    places.indexOf(Math.min(...places.filter((_, column) => roles[column] === role)));
  return {
    headerRow,
    roles: roles.map((role, column) => (takenOnce(role) && surest(role) !== column ? 'kullanma' : role)),
    isKnown: places.map((place) => place >= 0),
    used,
  };
}

/**
 * Whole lira from a cell of somebody else's list, in any notation: "1.500,75", "1,500.75", "12,5 TL", "2.000,-", "(12)". A lone
 * separator before exactly three digits means thousands. Null when it can't be read.
 */
export function parseWholeLira(cell: string): number | null {
  const text = cell.trim();
  const isBracketed = /^\(.*\)$/s.test(text);
  const amount = (isBracketed ? text.slice(1, -1) : text)
    .replace(/tl|l[iİ]ra|₺|try|\s/gi, '')
    .replace(/[.,]-$/, '');
  const unsigned = amount.startsWith('-') ? amount.slice(1) : amount.replace(/-$/, '');
  if (!/^[\d.,]*\d[\d.,]*$/.test(unsigned)) return null;
  const parts = splitAmount(unsigned);
  if (!parts) return null;
  const lira = Number(parts.whole) + (parts.fraction.charAt(0) >= '5' ? 1 : 0);
  if (!Number.isSafeInteger(lira)) return null;
  return isBracketed || unsigned !== amount ? -lira + 0 : lira;
}

function splitAmount(text: string): { whole: string; fraction: string } | null {
  const [point, comma] = [text.indexOf('.'), text.indexOf(',')];
  if (point >= 0 && comma >= 0) {
    const [decimal, thousands] = point > comma ? ['.', ','] : [',', '.'];
    const [whole = '', fraction = ''] = text.replaceAll(thousands!, '').split(decimal!);
    return { whole, fraction };
  }
  const [whole = '', ...rest] = text.split(/[.,]/);
  const isGrouped =
    rest.length > 0 && rest.every((group) => group.length === 3) && (rest.length > 1 || whole !== '');
  if (isGrouped) return { whole: whole + rest.join(''), fraction: '' };
  return rest.length > 1 ? null : { whole, fraction: rest[0] ?? '' };
}
