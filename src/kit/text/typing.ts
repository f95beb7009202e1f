/** A text field's content and selection; -1 when the field has none. */
export interface Typed {
  readonly text: string;
  readonly start: number;
  readonly end: number;
}

export const withCaret = (text: string, caret: number): Typed => ({ text, start: caret, end: caret });

/** The caret of a field, at the end when it is unknown. */
export const caretOf = ({ text, end }: Typed) => (end < 0 ? text.length : Math.min(end, text.length));

/** Where the caret goes after so many characters, not counting the separators that a field sets itself. */
export function caretAfter(text: string, count: number, separator: string): number {
  let caret = 0;
  for (let left = count; left > 0 && caret < text.length; caret++) {
    if (text[caret] !== separator) left--;
  }
  return caret;
}

/** Shows what is typed in its normal form at once, with the caret after the same character. */
export function normalizeWhileTyping(typed: Typed, normalize: (text: string) => string): Typed {
  const text = normalize(typed.text);
  if (text === typed.text) return typed;
  const caret = normalize(typed.text.slice(0, caretOf(typed))).length;
  return withCaret(text, Math.min(caret, text.length));
}
