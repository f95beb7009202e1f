import { formatNumberTr } from '#/kit/text/numbers';

const noBreakSpace = '\u00a0';

/** For screens and messages. The sign never wraps away from its amount. */
export const formatLira = (amount: number) => `${formatNumberTr(amount)}${noBreakSpace}₺`;

/** "—" until the amount is known. */
export const formatLiraIfKnown = (amount: number | undefined) =>
  amount === undefined ? '—' : formatLira(amount);

/** For printed documents and statements. */
export const formatTl = (amount: number) => `${formatNumberTr(amount)} TL`;

const groupedThousands = /^-?[1-9]\d{0,2}(\.\d{3})+$/;
const plainDecimal = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i;

/**
 * Quantities, rates and unit prices, in the Turkish or the computer's form: "1.250,50" and "1250.5" are
 * 1250.5, and a point before exactly three digits means thousands. Null when it can't be read.
 */
export function parseMoneyText(typed: string): number | null {
  const text = typed.trim().replace(/[ \u00a0]/g, '');
  const value = readDecimal(withDecimalPoint(text));
  return Number.isFinite(value) ? value : null;
}

function withDecimalPoint(text: string): string {
  const comma = text.indexOf(',');
  const point = text.indexOf('.');
  if (comma >= 0 && point >= 0) {
    return point < comma ? text.replaceAll('.', '').replaceAll(',', '.') : text.replaceAll(',', '');
  }
  return groupedThousands.test(text) ? text.replaceAll('.', '') : text.replaceAll(',', '.');
}

const readDecimal = (text: string) => (plainDecimal.test(text) ? Number(text) : Number.NaN);

/** Whole lira, as all money is stored: kuruş are rounded by their first digit. Null without a number. */
export function parseMoneyRounded(typed: string): number | null {
  const { whole, fraction } = splitKurus(typed);
  const digits = whole.replace(/\D/g, '');
  const lira = Number(digits);
  if (digits === '' || !Number.isSafeInteger(lira)) return null;
  return fraction.replace(/\D/g, '').charAt(0) >= '5' ? lira + 1 : lira;
}

function splitKurus(typed: string): { whole: string; fraction: string } {
  const comma = typed.indexOf(',');
  const start = comma >= 0 ? comma : typed.search(/\.\d{1,2}[^\d.,]*$/);
  return start < 0
    ? { whole: typed, fraction: '' }
    : { whole: typed.slice(0, start), fraction: typed.slice(start) };
}

/** The amount of a form's field; an empty one is 0. */
export const enteredAmount = (typed: string) => parseMoneyRounded(typed) ?? 0;

/** What a form's field starts with; 0 leaves it empty. */
export const amountFieldText = (amount: number) => (amount === 0 ? '' : formatNumberTr(amount));

/** Stands under a money field whose kuruş won't be kept. */
export function roundingHint(typed: string): string | null {
  const text = typed.trim();
  if (!/,\s*\d*[1-9]/.test(text) && !/\.\d{1,2}\s*(₺|TL)?$/.test(text)) return null;
  const lira = parseMoneyRounded(text);
  return lira === null ? null : `Kuruş yuvarlanır; ${formatLira(lira)} olarak kaydedilir.`;
}
