import { formatNumberTr } from '#/kit/text/numbers';
import { caretAfter, type Typed, withCaret } from '#/kit/text/typing';

/**
 * Keeps an amount grouped while it is typed, with one comma and two decimals at most. An edit that would
 * spoil it is refused: the field keeps its text and caret.
 */
export function moneyInputFormatter(before: Typed, typed: Typed): Typed {
  if (typed.text === '' || typed.text === before.text) return typed;

  const edit = findEdit(before, typed.text);
  const inserted = acceptInserted(edit.inserted, edit.prefix + edit.suffix);
  if (inserted === null) return before;
  const { prefix, suffix } = edit.inserted === '' ? deleteDigitBesidePoint(before, edit) : edit;
  const candidate = prefix + inserted + suffix;
  const caret = Math.min(caretAfterEdit(typed, edit, prefix.length, inserted.length), candidate.length);

  const [beforeComma, afterComma] = splitAtFirstComma(candidate);
  let whole = beforeComma.replaceAll('.', '');
  let decimals = afterComma?.replaceAll('.', '');
  if (decimals !== undefined && decimals.length > 2) {
    // "1,255" was meant as thousands.
    if (decimals.length > 3 || whole === '' || whole.startsWith('0')) return before;
    whole += decimals;
    decimals = undefined;
  }
  if (whole.length > 12) return before;

  const shownWhole = whole === '' ? '' : formatNumberTr(Number(whole));
  const shown = decimals === undefined ? shownWhole : `${shownWhole},${decimals}`;
  const droppedZeros = whole === '' ? 0 : whole.length - String(Number(whole)).length;
  const digitsBefore = candidate.slice(0, caret).replace(/\D/g, '').length;
  const pastComma = decimals !== undefined && caret > beforeComma.length ? 1 : 0;
  return withCaret(
    shown,
    caretAfter(shown, digitsBefore - Math.min(droppedZeros, digitsBefore) + pastComma, '.'),
  );
}

interface Edit {
  prefix: string;
  inserted: string;
  suffix: string;
}

function findEdit(before: Typed, text: string): Edit {
  const old = before.text;
  if (before.start >= 0 && before.end >= before.start && before.end <= old.length) {
    const prefix = old.slice(0, before.start);
    const suffix = old.slice(before.end);
    if (text.length >= prefix.length + suffix.length && text.startsWith(prefix) && text.endsWith(suffix)) {
      return { prefix, inserted: text.slice(prefix.length, text.length - suffix.length), suffix };
    }
  }
  const shorter = Math.min(old.length, text.length);
  let start = 0;
  while (start < shorter && old[start] === text[start]) start++;
  let end = 0;
  while (end < shorter - start && old.at(-1 - end) === text.at(-1 - end)) end++;
  return {
    prefix: text.slice(0, start),
    inserted: text.slice(start, text.length - end),
    suffix: text.slice(text.length - end),
  };
}

/** Follows the typed caret, though what stands before it may have become longer or shorter. */
function caretAfterEdit(typed: Typed, edit: Edit, prefixLength: number, insertedLength: number): number {
  const caret = typed.end < 0 ? typed.text.length : typed.end;
  const editStart = edit.prefix.length;
  const editEnd = editStart + edit.inserted.length;
  if (caret < editStart && caret < prefixLength) return caret;
  return prefixLength + insertedLength + Math.max(0, caret - editEnd);
}

/** Null refuses the edit. */
function acceptInserted(inserted: string, around: string): string | null {
  if (inserted === '') return '';
  const chunk = inserted.length === 1 ? acceptKey(inserted) : normalizeMoneyPaste(inserted);
  return chunk?.includes(',') && around.includes(',') ? null : chunk;
}

function acceptKey(key: string): string | null {
  if (key === '.' || key === ',') return ',';
  return /\d/.test(key) ? key : null;
}

/** The point between groups comes back by itself, so deleting it takes the digit beside it. */
function deleteDigitBesidePoint(before: Typed, { prefix, suffix }: Edit): { prefix: string; suffix: string } {
  const removed = before.text.slice(prefix.length, before.text.length - suffix.length);
  if (removed !== '.' || before.start !== before.end) return { prefix, suffix };
  return before.start === prefix.length && suffix !== ''
    ? { prefix, suffix: suffix.slice(1) }
    : { prefix: prefix.slice(0, -1), suffix };
}

function splitAtFirstComma(text: string): [string, string | undefined] {
  const comma = text.indexOf(',');
  return comma < 0 ? [text, undefined] : [text.slice(0, comma), text.slice(comma + 1)];
}

/** A pasted amount in Turkish form: "₺1.250,00" is "1250,00". Null when it has none, or is "1,234.56". */
function normalizeMoneyPaste(pasted: string): string | null {
  const text = pasted.replace(/[^\d.,]/g, '');
  if (!/\d/.test(text)) return null;
  const [whole, decimals] = splitAtFirstComma(text);
  if (decimals === undefined) {
    const kurus = /\.(\d{1,2})$/.exec(text);
    return kurus ? `${text.slice(0, kurus.index).replaceAll('.', '')},${kurus[1]}` : text.replaceAll('.', '');
  }
  return /[.,]/.test(decimals) ? null : `${whole.replaceAll('.', '')},${decimals}`;
}
