import { firstCharacters } from '#/kit/text/names';
import { toLowerCaseTr, toUpperTr } from '#/kit/text/turkish';

const notPartOfTheName = new Set('bey hanım hanim usta abi abla ltd şti sti aş san tic ve'.split(' '));

const isNameWord = (word: string) =>
  /^\p{L}/u.test(word) && !notPartOfTheName.has(toLowerCaseTr(word).replaceAll('.', ''));

/** First and last name's letters, without titles and company forms. Empty when the name has none. */
export function avatarInitials(name: string): string {
  const words = name.split(',', 1)[0]!.split(/\s+/).filter(isNameWord);
  const ends = words.length > 1 ? [words[0]!, words.at(-1)!] : words;
  return toUpperTr(ends.map((word) => firstCharacters(word, 1)).join(''));
}

const colors = ['#8D6E63', '#5C6BC0', '#26A69A', '#EF6C00', '#7E57C2', '#2E7D32', '#AD1457', '#00838F'];

/** A person keeps the colour on every screen, since it follows from the name alone. */
export function avatarColor(name: string): string {
  const sum = Array.from(name.trim().split(''), (unit) => unit.charCodeAt(0)).reduce((a, b) => a + b, 0);
  return colors[sum % colors.length]!;
}
