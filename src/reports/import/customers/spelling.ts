import { searchKey } from '#/kit/text/turkish';

/** What people cut short, each in its ways. */
const spellings = [
  'apt ap apartman apartmani',
  'sit sitesi',
  'sk sok sokak sokagi',
  'cad cd cadde caddesi',
  'blv bul bulv bulvar bulvari',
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

const wordsIn = (key: string) =>
  key
    .replace(/\b(no|daire|d) (?=\d)|\bve /g, '')
    .replace(/\ba s\b/, 'as')
    .split(' ')
    .map((word) => shortForms.get(word) ?? word);

/** "LALE SOKAK N:5 2. KAT D3" is "Lale Sk. 5 K:2 D:3". Among names, D3 and N3 may be two blocks. */
export const addressKey = (address: string) =>
  wordsIn(
    searchKey(address)
      .replace(/\b(\d+) kat\b(?! \d\d?\b)|\bk(?:at)? ?(\d\d?)\b/g, '$1$2kat')
      .replace(/\b[nd] ?(?=\d)/g, ''),
  ).join(' ');

/** Of the key of "B Blok, Moda Cad. No:12/A Kat 2": house "moda cad 12", flat "b a", floor "2kat". */
export function homeAt(key: string) {
  const [floor = ''] = /\d+kat/.exec(key) ?? [];
  // A postal code or a phone number ends what tells the place.
  const [, before, road, between, house, after] =
    /^(.*)\b(\w+ (?:cad|sk|blv)) (\D*)(\d{1,3})(?!\d)(.*?)(?:\d{4}.*)?$/.exec(key.replace(floor, '')) ?? [];
  const flat = `${before} ${between} ${after}`.match(/\b([a-z]?\d+[a-z]?|[a-z])\b/g) ?? [];
  return { house: house ? `${road} ${house}` : key, flat: flat.join(' '), floor };
}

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
  const words = wordsIn(searchKey(name));
  const own = words.filter((word) => !besideNames.has(word));
  const telling = own.length > 1 ? own : words;
  // Flat 5 of block 3 isn't flat 3 of block 5.
  return (/\d/.test(name) ? telling : telling.toSorted()).join(' ');
}
