import { upperFirstUnlessName } from '#/kit/text/phrases';
import { capitalizeFirstTr, searchKey, toLowerCaseTr, toUpperTr } from '#/kit/text/turkish';

const honorifics = new Set(['bey', 'hanım', 'hanim', 'usta', 'abi', 'abla']);

const wordsOf = (text: string) => text.split(/\s+/).filter((word) => word !== '');

/** What follows a comma is no name: "Deniz Kara, kat 2". */
const nameWords = (name: string) => wordsOf(name.split(',', 1)[0]!);

export function hasSurname(name: string): boolean {
  const words = nameWords(name);
  return words.length >= 2 && !honorifics.has(toLowerCaseTr(words.at(-1)!));
}

/** For documents and messages: "Ada Deniz KARA". */
export function formatPersonName(name: string): string {
  const words = nameWords(name);
  const surname = hasSurname(name) ? words.pop() : undefined;
  const written = words.map(capitalizeFirstTr);
  if (surname) written.push(toUpperTr(surname));
  return written.join(' ');
}

/** Last words that are surely no surname, without marks as `searchKey` gives them. */
const placeWords =
  /(yonetimi|yoneticiligi|apartmani|sitesi|kooperatifi|dernegi|muhtarligi|okulu|koleji|yurdu|klinigi|eczanesi|salonu|firini|merkezi|hastanesi|pastanesi)$|^(apt|blok|apart|hani|palas|plaza|oteli?|market|hirdavat|restoran|kafe|cafe)$/;

/** A person has his surname in capitals, a place has none: "Marmara Evleri A Blok Yöneticiliği". */
export function formatPersonOrPlace(name: string): string {
  const words = nameWords(name);
  return placeWords.test(searchKey(words.at(-1) ?? ''))
    ? capitalizeWords(words.join(' '))
    : formatPersonName(name);
}

/** Touches only words typed wholly in lower case: "McDonald" and "ABC" stay. */
export const capitalizeWords = (text: string) => wordsOf(text).map(upperFirstUnlessName).join(' ');

export function splitPersonName(name: string): { firstName: string; surname: string } {
  const words = wordsOf(name);
  return !name.includes(',') && hasSurname(name)
    ? { firstName: words.slice(0, -1).join(' '), surname: words.at(-1)! }
    : { firstName: words.join(' '), surname: '' };
}

/** A letter and its marks count as one. */
export const firstCharacters = (word: string, count: number): string =>
  (word.match(/.\p{M}*/gsu) ?? []).slice(0, count).join('');

/** The letters of a round badge. */
export function nameInitials(name: string): string {
  const [first, second] = wordsOf(name);
  if (first === undefined) return '?';
  return toUpperTr(
    second === undefined ? firstCharacters(first, 2) : firstCharacters(first, 1) + firstCharacters(second, 1),
  );
}
