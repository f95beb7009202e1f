const decimalNumber = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i;

/** What a stored value reads as; `kind` is the cell's attribute "t". */
export function cellText(kind: string | undefined, value: string, shared: readonly string[]): string {
  switch (kind) {
    case 's':
      return (/^\d+$/.test(value.trim()) && shared[Number(value)]) || '';
    case 'str':
    case 'e':
      return value;
    case 'b':
      return value === '1' ? 'DOĞRU' : 'YANLIŞ';
    default:
      return numberText(value);
  }
}

/** As typed in Turkey: 12.5 is "12,5". */
function numberText(value: string): string {
  if (!decimalNumber.test(value.trim())) return value;
  const number = Number(value) + 0;
  if (Number.isInteger(number)) return String(number);
  const text = String(number).replace('.', ',');
  // "1,125" would be read as thousands.
  return /,\d{3}$/.test(text) ? `${text}0` : text;
}

/** 0 for "A7", 27 for "ab3"; -1 without letters. */
export function columnIndexOfReference(reference: string): number {
  const letters = /^[a-z]*/i.exec(reference)![0].toUpperCase();
  return [...letters].reduce((column, letter) => column * 26 + letter.charCodeAt(0) - 64, 0) - 1;
}
