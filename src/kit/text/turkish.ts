const combiningDot = /\u0307/g;

/** The general mapping makes "i" of I, and leaves a loose dot behind İ. */
export const toLowerCaseTr = (text: string) => text.replaceAll('I', 'ı').replaceAll('İ', 'i').toLowerCase();

export const toUpperTr = (text: string) => text.replaceAll('i', 'İ').replaceAll('ı', 'I').toUpperCase();

/** "ışık" and "IŞIK" become "Işık". */
export const capitalizeFirstTr = (text: string) => toUpperTr(text.charAt(0)) + toLowerCaseTr(text.slice(1));

const alphabet = 'aâbcçdefgğhıiîjklmnoöpqrsştuüûvwxyz';
const ranks = new Map<number, number>();

/** Digits, blanks and signs stand before all letters. */
function rankOf(codeUnit: number): number {
  const known = ranks.get(codeUnit);
  if (known !== undefined) return known;
  const letter = toLowerCaseTr(String.fromCharCode(codeUnit));
  const place = alphabet.indexOf(letter);
  const rank = place < 0 ? letter.charCodeAt(0) - 100_000 : place;
  ranks.set(codeUnit, rank);
  return rank;
}

/**
 * Turkish alphabetical order, whatever the case; every list of names is sorted by it. Goes letter by letter
 * since thousands of customers are sorted again with each change.
 */
export function compareTurkish(a: string, b: string): number {
  const first = a.trim().replace(combiningDot, '');
  const second = b.trim().replace(combiningDot, '');
  const shared = Math.min(first.length, second.length);
  for (let index = 0; index < shared; index++) {
    const difference = rankOf(first.charCodeAt(index)) - rankOf(second.charCodeAt(index));
    if (difference !== 0) return difference;
  }
  return first.length - second.length;
}

const plainLetters: Record<string, string> = {
  ç: 'c',
  ğ: 'g',
  ı: 'i',
  ö: 'o',
  ş: 's',
  ü: 'u',
  â: 'a',
  î: 'i',
  û: 'u',
};
const withoutMarks = (lowerCase: string) =>
  lowerCase.replace(/[çğıöşüâîû]/g, (letter) => plainLetters[letter]!);

/** For search boxes: "ŞÜKRÜ" and "sukru" meet. Blanks and signs stay. */
export const foldForSearch = (text: string) => withoutMarks(toLowerCaseTr(text).replace(combiningDot, ''));

/**
 * For a search that finds what was typed as a whole first: "demir ayşe" or "ayşe moda" is meant word by word. None for
 * a single word, nor for a number, however it is spaced.
 */
export function separateWords(folded: string): string[] {
  const words = folded.trim().split(/\s+/);
  return words.length > 1 && /\p{L}/u.test(folded) ? words : [];
}

/**
 * The order of a search by words: first what has the typed text as a whole, then what has all its words apart from each
 * other. Both are folded the same way; `matcherFor` prepares one text to be looked for in thousands of records.
 */
export function findByWords<T>(
  records: readonly T[],
  sought: string,
  matcherFor: (text: string) => (one: T) => boolean,
): T[] {
  const hasWhole = matcherFor(sought);
  const words = separateWords(sought).map(matcherFor);
  const found: T[] = [];
  const others: T[] = [];
  for (const one of records) {
    if (hasWhole(one)) found.push(one);
    else if (words.length > 0 && words.every((has) => has(one))) others.push(one);
  }
  return [...found, ...others];
}

/** For names and codes that are typed with varying signs: "Öztürk-Ltd." is "ozturk ltd". */
export const searchKey = (text: string) =>
  foldForSearch(text)
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .trim();

/** For names that were configured: service kinds, professions. */
export const searchKeyTr = (text: string) => withoutMarks(toLowerCaseTr(text)).trim();

export const equalsFoldedTr = (a: string, b: string) => toLowerCaseTr(a) === toLowerCaseTr(b);
