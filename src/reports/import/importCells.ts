import { foldForSearch } from '#/kit/text/turkish';
import type { TextRow } from '#/kit/xlsx/readXlsxRows';

const isBlankCell = (text: string) => text.trim() === '';
export const isBlankRow = (row: TextRow) => row.every(isBlankCell);

/** "-", "..." and "yok" say that there is nothing. */
export const holdsNothing = (cell: string) => /^[^\p{L}\p{N}]*(yok[^\p{L}\p{N}]*)?$/iu.test(cell);

/** For finding words: "Ürün Adı (TL)" is "urun adi tl". */
export const normalizeImportText = (text: string) =>
  foldForSearch(text)
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();

/** "12", "0532 111 22 33", "500 TL". A day or a year may be a column's name. */
export const isNumberCell = (cell: string) =>
  parseWholeLira(cell) !== null && !/^(\d{1,2}[./-])*(19|20)\d\d$/.test(cell);

/**
 * The last row of many lists holds the sum of all: nobody's name, and no product's. "Toplam İnşaat" is somebody. In
 * accountants' lists "Alıcılar" is the account above all customers, and "Yurtiçi alıcılar" above many.
 */
export const isTotalName = (name: string) =>
  /toplam|yek|al[ıi]c[ıi]lar/i.test(name) &&
  /^(yurt ?(ici|disi) )?alicilar$|^(.* )?toplam(i|lar|lari)$|^((genel|ara) )?toplam( (tl|(borc|alaca[kg]|bakiye|kalan|veresiye|tutar|adet|miktar|stok|deger)\w*))*$/.test(
    normalizeImportText(name).replace('yekun', 'toplam'),
  );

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
