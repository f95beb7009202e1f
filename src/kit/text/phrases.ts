import { foldForSearch, searchKey, toLowerCaseTr, toUpperTr } from '#/kit/text/turkish';

export const isNotBlank = (text: string) => text.trim() !== '';

export const joinNonBlankWithDot = (texts: readonly string[]) => texts.filter(isNotBlank).join(' · ');

/** For titles that go on in a second line: a dot ends the first, it doesn't begin the next. */
export const dotsAtLineEnd = (text: string) => text.replaceAll(' · ', '\u00a0· ');

/** "a, b ve c"; nothing for an empty list. */
export function joinWithVe(texts: readonly string[]): string {
  if (texts.length < 2) return texts[0] ?? '';
  return `${texts.slice(0, -1).join(', ')} ve ${texts.at(-1)}`;
}

/** For words inside a sentence; "ABC Isıtma" keeps its capitals. */
export function lowerFirstUnlessAbbreviation(text: string): string {
  const trimmed = text.trim();
  const firstWord = trimmed.split(/\s/, 1)[0]!;
  const isAbbreviation =
    firstWord.length > 1 && firstWord === toUpperTr(firstWord) && firstWord !== toLowerCaseTr(firstWord);
  return isAbbreviation ? trimmed : toLowerCaseTr(trimmed.charAt(0)) + trimmed.slice(1);
}

/** For words that begin a sentence; "iPhone" keeps its small letter. */
export function upperFirstUnlessName(text: string): string {
  const firstWord = text.split(/\s/, 1)[0]!;
  return firstWord === toLowerCaseTr(firstWord) ? toUpperTr(text.charAt(0)) + text.slice(1) : text;
}

const vowels = 'aeıioöuü';
const genitiveSuffixes: Record<string, string> = { a: 'ın', ı: 'ın', o: 'un', u: 'un', ö: 'ün', ü: 'ün' };

/** The last vowel of these is spoken thinner than it is written. */
const thinNames = /^(kemal|cemal|celal|bilal|hilal|nihal|zuhal|meral|melahat)$/;

/** Whose: "Kaya'nın", "Petek'in", "Kemal'in". */
export function genitiveOf(name: string): string {
  const trimmed = name.trim();
  if (trimmed === '') return '';
  const lowerCase = toLowerCaseTr(trimmed);
  if (thinNames.test(lowerCase)) return `${trimmed}'in`;
  if (lowerCase === 'resul') return `${trimmed}'ün`;
  const letters = [...lowerCase];
  const lastVowel = letters.findLast((letter) => vowels.includes(letter)) ?? '';
  const buffer = vowels.includes(letters.at(-1)!) ? 'n' : '';
  return `${trimmed}'${buffer}${genitiveSuffixes[lastVowel] ?? 'in'}`;
}

/** When or where: "Aralık'ta", "Eylül'de". */
export function locativeOf(name: string): string {
  const letters = [...toLowerCaseTr(name)];
  const lastVowel = letters.findLast((letter) => vowels.includes(letter)) ?? '';
  return `${name}'${'çfhkpsşt'.includes(letters.at(-1)!) ? 't' : 'd'}${'eiöü'.includes(lastVowel) ? 'e' : 'a'}`;
}

const allOfFew = [
  'ikisi de',
  'üçü de',
  'dördü de',
  'beşi de',
  'altısı da',
  'yedisi de',
  'sekizi de',
  'dokuzu da',
  'onu da',
];

export const allOfCountText = (count: number) => allOfFew[count - 2] ?? `${count} işin hepsi`;

/** "1,5 bar" is one part. */
export const partsBetweenCommas = (text: string) =>
  text
    .split(/(?<!\d),|,(?!\d)/)
    .map((part) => part.trim())
    .filter((part) => part !== '');

export const splitCommaList = (text: string) => [...new Set(partsBetweenCommas(text))];

/** What is to be done, or was: each may stand on a line of its own. */
export const partsOfWork = (text: string) => text.split('\n').flatMap(partsBetweenCommas);

/** For typed lists of services and faults: repeats go, and "Kombi" beside "Kombi bakımı" says nothing more. */
export function tidyCommaList(text: string): string {
  if (!text.includes(',')) return text.trim();
  const distinct = new Map<string, string>();
  for (const part of partsBetweenCommas(text)) {
    const key = toLowerCaseTr(part);
    if (!distinct.has(key)) distinct.set(key, part);
  }
  const parts = [...distinct.values()];
  return parts.filter((part) => !parts.some((other) => isCoveredByLongerPhrase(part, other))).join(', ');
}

/** Every word of the shorter phrase begins one of the longer: "kapak" is in "kapağı değişimi". */
export function isCoveredByLongerPhrase(phrase: string, longer: string): boolean {
  const words = wordsOf(phrase);
  const longerWords = wordsOf(longer);
  if (words.length === 0 || longerWords.length < words.length) return false;
  if (phrase.trim().length >= longer.trim().length) return false;
  return words.every((word) => longerWords.some((other) => isBegunBy(other, word)));
}

const wordsOf = (phrase: string) =>
  toLowerCaseTr(phrase)
    .split(/[^\p{L}\p{N}]+/u)
    .filter((word) => word !== '');

/** "kapağı", and "kapagi" where it was typed without Turkish letters. */
const softenedEnds: Record<string, string[]> = { k: ['ğ', 'g'], p: ['b'], ç: ['c'], t: ['d'] };

function isBegunBy(longer: string, word: string): boolean {
  const soft = word.length >= 3 ? softenedEnds[word.at(-1)!] : undefined;
  const beginnings = [word, ...(soft ?? []).map((end) => word.slice(0, -1) + end)];
  return beginnings.some((one) => longer.startsWith(one));
}

/**
 * Whether that work is of one of these kinds, in whatever letters, also with more words in front: "Su deposu temizliği"
 * is "Temizlik", "Periyodik kontrol eksikleri" is no "Periyodik kontrol".
 */
export function isWorkOfKind(work: string, kinds: readonly string[]): boolean {
  const done = searchKey(work);
  const endOf = (phrase: string) => phrase.split(' ').at(-1)!;
  return kinds
    .map(searchKey)
    .some(
      (kind) => kind === done || (isBegunBy(endOf(done), endOf(kind)) && isCoveredByLongerPhrase(kind, done)),
    );
}

/**
 * Whether one of these texts names maintenance or installation: by these words, or by a kind of work that its trade
 * counts as maintenance.
 */
export const matchesAnyKeyword = (texts: readonly string[], kinds: readonly string[]): boolean =>
  texts
    .flatMap(partsOfWork)
    .some((work) => /bakim|montaj|kurulum/.test(foldForSearch(work)) || isWorkOfKind(work, kinds));
