import type { NumberLook } from '#/kit/xlsx/numberLooks';
import { numberText } from '#/kit/xlsx/numberText';

const decimalNumber = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i;

interface WorkbookTexts {
  shared: readonly string[];
  looks: readonly (NumberLook | undefined)[];
}

interface CellLook {
  /** The cell's attribute "t". */
  kind: string | undefined;
  /** Its attribute "s". */
  style: string | undefined;
}

/** What a stored value reads as. */
export function cellText(value: string, { kind, style }: CellLook, { shared, looks }: WorkbookTexts): string {
  switch (kind) {
    case 's':
      return (/^\d+$/.test(value.trim()) && shared[Number(value)]) || '';
    case 'str':
    case 'e':
      return value;
    case 'b':
      return value === '1' ? 'DOĞRU' : 'YANLIŞ';
    default: {
      if (!decimalNumber.test(value.trim())) return value;
      const number = Number(value);
      return looks[Number(style ?? 0)]?.(number) ?? numberText(number);
    }
  }
}

/** 0 for "A7", 27 for "ab3"; -1 without letters. */
export function columnIndexOfReference(reference: string): number {
  const letters = /^[a-z]*/i.exec(reference)![0].toUpperCase();
  return [...letters].reduce((column, letter) => column * 26 + letter.charCodeAt(0) - 64, 0) - 1;
}
