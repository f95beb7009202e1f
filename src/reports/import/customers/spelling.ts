import { searchKey } from '#/kit/text/turkish';

/** What people cut short, each in its ways. */
const spellings = [
  'apt ap apartman apartmani',
  'sit sitesi',
  'sk sok sokak sokagi',
  'cad cd cadde caddesi',
  'blv bulv bulvar bulvari',
  'mah mh mahalle mahallesi',
  'san sanayi',
  'tic ticaret',
  'ltd limited',
  'sti sirketi',
  'sb sube subesi',
];
const shortForms = new Map(
  spellings.flatMap((line) => {
    const words = line.split(' ');
    return words.map((word) => [word, words[0]!] as const);
  }),
);

const wordsIn = (text: string) =>
  searchKey(text)
    .replace(/\b(no|daire|d) (?=\d)|\bve /g, '')
    .replace(/\ba s\b/, 'as')
    .split(' ')
    .map((word) => shortForms.get(word) ?? word);

/** "LALE SOKAK NO:5" is "Lale Sk. 5". */
export const addressKey = (address: string) => wordsIn(address).join(' ');

const besideNames = new Set(
  [
    'sn sayin bey hanim hn dr dt av prof doc',
    'yon yonetimi yoneticiligi mudurlugu',
    'san tic paz ith ihr ltd sti as anonim',
  ].flatMap((line) => line.split(' ')),
);

/**
 * "Gül Apartmanı Yönetimi" is "Gül Apt.", "AK GIDA TİC. LTD. ŞTİ." is "Ak Gıda", and "KAYA ALİ" is "Ali Kaya Bey". But
 * "Ahmet Bey" isn't just any Ahmet.
 */
export function nameKey(name: string): string {
  const words = wordsIn(name);
  const own = words.filter((word) => !besideNames.has(word));
  const telling = own.length > 1 ? own : words;
  // Flat 5 of block 3 isn't flat 3 of block 5.
  return (/\d/.test(name) ? telling : telling.toSorted()).join(' ');
}
