/** A few of them are letters to the papers' typeface. What joins, colours or tags the others goes with them. */
const emoji = String.raw`(?:(?![©®™‼⁉])\p{Extended_Pictographic}|[\p{Regional_Indicator}\u{1F3FB}-\u{1F3FF}\u{E0020}-\u{E007F}\u200D\u20E3\uFE0F])+`;
const blank = String.raw`[^\S\n]`;
const emojiWithBlank = new RegExp(`^${emoji}${blank}*|${blank}?${emoji}`, 'gmu');

/** Before the lines of texts that were written in Word: the typeface has "•" alone. */
const listMarks = /[\uF0B7\uF0A7\uF076\uF0D8\uF0FC✓●■○◦▪◆❖➢➤]/g;

/**
 * A document without its emoji. People have them in the names of their address book, and the typeface has nothing but
 * an empty box for them.
 */
export function withoutEmoji<Printed>(printed: Printed): Printed;
export function withoutEmoji(printed: unknown): unknown {
  if (typeof printed === 'string') return printed.replace(listMarks, '•').replace(emojiWithBlank, '');
  if (typeof printed === 'function') return (...context: unknown[]) => withoutEmoji(printed(...context));
  if (Array.isArray(printed)) return printed.map(withoutEmoji);
  if (!printed || Object.getPrototypeOf(printed) !== Object.prototype) return printed;
  return Object.fromEntries(Object.entries(printed).map(([key, value]) => [key, withoutEmoji(value)]));
}
