import { forEachXmlEvent } from '#/kit/xlsx/forEachXmlEvent';
import { numberText } from '#/kit/xlsx/numberText';

/** What people see of a number in its cell; undefined where it is the number alone. */
export type NumberLook = (value: number) => string | undefined;

/** 31 December 9999: what is larger is no day, whatever its format says. */
const lastDay = 2_958_465;
/** Spreadsheets take no longer format. */
const mostLetters = 255;

/** A spreadsheet keeps a day as a number, and makes one of a typed "2.5". */
const asDay: NumberLook = (value) => {
  if (value < 1 || value >= lastDay + 1) return undefined;
  // Spreadsheets count a 29 February 1900.
  const shift = value < 61 ? 31 : 30;
  const date = new Date(Date.UTC(1899, 11, shift + value)).toISOString();
  return `${date.slice(8, 10)}.${date.slice(5, 7)}.${date.slice(0, 4)}`;
};

/** By the number of a cell's style. Where the workbook's styles are damaged, numbers read as they are stored. */
export function readNumberLooks(styles: Uint8Array): (NumberLook | undefined)[] {
  // Every workbook has these without naming them.
  const codes = new Map(['14', '15', '16', '17', '22'].map((id) => [id, 'dd.mm.yyyy']));
  const looks: (NumberLook | undefined)[] = [];
  let list = '';
  try {
    forEachXmlEvent(styles, {
      open(name, { numFmtId = '', formatCode = '' }) {
        if (/^(numFmts|cellXfs|cellStyleXfs|dxfs)$/.test(name)) list = name;
        else if (name === 'numFmt' && list === 'numFmts') codes.set(numFmtId, formatCode);
        else if (name === 'xf' && list === 'cellXfs') looks.push(numberLook(codes.get(numFmtId) ?? ''));
      },
    });
    return looks;
  } catch {
    return [];
  }
}

function numberLook(code: string): NumberLook | undefined {
  // Behind ";" stand the numbers below 0. "[$€-407]" shows the sign alone, and "_€" a blank as wide as one.
  const shown = code
    .slice(0, mostLetters)
    .split(';')[0]!
    .replace(/_.|\*./g, '')
    .replace(/\[\$([^\]-]+)[^\]]*\]/g, '"$1"')
    .replace(/\[[^\]]*\]/g, '');
  const currency = /[€$£]|\b(USD|EUR|GBP)\b/.exec(shown)?.[0];
  if (currency) return (value) => (value === 0 ? undefined : `${numberText(value)} ${currency}`);
  const letters = shown.replace(/"[^"]*"|\\.|[^a-z]/gi, '');
  if (/^[mhsap]*[dy][dymhsap]*$/i.test(letters)) return asDay;
  // "0020119390" is a code.
  if (/^00+$/.test(shown)) return (value) => numberText(value).padStart(shown.length, '0');
  return undefined;
}
