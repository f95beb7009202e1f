import { hasSurname } from '#/kit/text/names';
import { groupedBy } from '#/kit/text/order';
import { customerPhoneKey } from '#/kit/text/phones';
import { type CustomerRecord, customer, phonesOfCustomer } from '#/model/customer';
import type { Fields } from '#/model/writes';
import { importedPhones } from '#/reports/import/customers/importedPhones';
import { addressKey, homeAt, nameKey } from '#/reports/import/customers/spelling';

type Person = Pick<CustomerRecord, 'ad' | 'tel' | 'adres' | 'not'>;
interface ListedPerson extends Person {
  /** The first number of his row. The others may be a caretaker's, who has several houses. */
  phone: string;
}

export interface KnownCustomer {
  /**
   * `dosyadaTekrar`: his name and number stand in another row. `kayitli`: he has a card. `baskaAdla`: his number stands on
   * a card with another name, so he may be one more house of its manager.
   */
  state: 'dosyadaTekrar' | 'kayitli' | 'baskaAdla';
  /** What his card lacks and his row has. */
  missing?: { id: string; update: Fields };
}

/**
 * Who of a list is there already. In one list, the same name with the same number is the same customer. In the book each
 * card answers for one row: so two who are called the same arrive as two, and an import that broke off can be repeated.
 */
export function knownCustomers(
  list: readonly ListedPerson[],
  book: readonly CustomerRecord[],
): ReadonlyMap<ListedPerson, KnownCustomer> {
  const all = list.map(signsOf);
  const repeated = repeatedRows(all);
  const rows = all.filter((row) => !repeated.has(row));
  const cards = book.map(signsOf);
  const byName = groupedBy<Row | Card, string>([...rows, ...cards], ({ name }) => name);

  const known = new Map<ListedPerson, KnownCustomer>();
  for (const { person } of repeated) known.set(person, { state: 'dosyadaTekrar' });
  for (const [row, card] of cardsOfRows(rows, cards)) {
    const isCalledSame = row.name === card.name;
    const hasNamesake = byName.get(row.name)!.length > 2;
    known.set(row.person, {
      state: isCalledSame || row.name === '' ? 'kayitli' : 'baskaAdla',
      missing: isCalledSame && !hasNamesake ? missingOnCard(row, card) : undefined,
    });
  }
  return known;
}

/** What tells who somebody is, worked out once: thousands are compared. */
function signsOf<One extends Person>(person: One) {
  const address = addressKey(person.adres);
  const numbers = phoneKeys(phonesOfCustomer(person));
  return { person, name: nameKey(person.ad), address, home: homeAt(address), numbers };
}
type Row = ReturnType<typeof signsOf<ListedPerson>>;
type Card = ReturnType<typeof signsOf<CustomerRecord>>;

/** Two numbers in one cell, or one with an extension, may have come in as one. */
function phoneKeys(phones: readonly string[]): string[] {
  const keys = phones.flatMap((phone) => [phone, ...importedPhones(phone)]).map(customerPhoneKey);
  return [...new Set(keys)].filter((key) => key !== '');
}

/** Who has no name is whoever has his number. */
function repeatedRows(rows: readonly Row[]): ReadonlySet<Row> {
  const seen = new Set<string>();
  const repeated = new Set<Row>();
  for (const row of rows.toSorted((a, b) => Number(a.name === '') - Number(b.name === ''))) {
    const keys = numbersWithName(row);
    if (keys.some((key) => seen.has(key))) repeated.add(row);
    for (const key of [...keys, ...row.numbers]) seen.add(key);
  }
  return repeated;
}

/** Who stands on which card. It may have been corrected since: the surest signs come first. */
function cardsOfRows(rows: readonly Row[], cards: readonly Card[]): ReadonlyMap<Row, Card> {
  const found = new Map<Row, Card>();
  const free = new Set(cards);
  function find(
    keysOf: (one: Row | Card) => readonly string[],
    isSame: (row: Row, card: Card) => boolean,
    mostAlike = cards.length,
  ) {
    const keyed = cards.flatMap((card) => keysOf(card).map((key) => ({ key, card })));
    const byKey = groupedBy(keyed, ({ key }) => key);
    for (const row of rows) {
      if (found.has(row)) continue;
      const match = keysOf(row)
        .map((key) => byKey.get(key) ?? [])
        .filter((alike) => alike.length <= mostAlike)
        .flatMap((alike) => alike.filter(({ card }) => free.has(card)).slice(0, mostCompared))
        .find(({ card }) => isSame(row, card));
      if (!match) continue;
      found.set(row, match.card);
      free.delete(match.card);
    }
  }
  const imports = importsOfList(rows, cards);
  find(nameWithMore, () => true);
  find(nameAlone, isLikely);
  // "Lale Apt. arka bina" is Lale, however its address is worded, and no other house of its manager.
  find(numberAlone, (row, card) => isPartOfOther(row.name, card.name), mostCompared);
  find(numberAlone, (row, card) => row.name === '' || !haveOtherAddresses(row, card), mostCompared);
  find(nameAlone, (_, { person }) => imports.has(person.aktarimId));
  return found;
}

/** Thousands may be called "Müşteri". A number on more cards than these, as "0000000000", tells of nobody. */
const mostCompared = 30;

const numbersWithName = ({ name, numbers }: Row | Card) =>
  numbers.map((number) => `${number} ${name}`.trim());
/** With his name his number, or else his address. */
const nameWithMore = (one: Row | Card) =>
  one.numbers.length > 0 ? numbersWithName(one) : [`${one.address} ${one.name}`];
const nameAlone = ({ name }: Row | Card) => (name ? [name] : []);
const numberAlone = ({ person, numbers }: Row | Card) =>
  'phone' in person ? phoneKeys([person.phone]) : numbers;

/** Each district has a "Güneş Apartmanı": with another number it is the same only in the same house. */
const isLikely = (row: Row, card: Card) =>
  !haveOtherAddresses(row, card) &&
  (!haveOtherNumbers(row, card) || [row, card].every(({ address }) => /\d/.test(address)));

/** One may say more, or cut words short: "Lale Cad. 5" is in "Moda, Lale Caddesi 5". */
function isPartOfOther(one: string, other: string): boolean {
  const [words, others] = [one.split(' '), other.split(' ')];
  return words.every((word) => isAmong(others, word)) || others.every((word) => isAmong(words, word));
}
/** Every "Blok" begins with a B, and house 12 with a 1. */
const isAmong = (words: readonly string[], sought: string) =>
  words.some((word) => word === sought || (sought.length > 2 && word.startsWith(sought)));

/** Road and house number tell a home, and a flat or a floor where both name theirs: "12 D:3" isn't "12 D:7". */
const haveOtherAddresses = ({ address, home }: Row, card: Card) =>
  differ(address, card.address) &&
  (home.house !== card.home.house ||
    differ(home.flat, card.home.flat) ||
    differ(home.floor, card.home.floor));

const differ = (one: string, other: string) => one !== '' && other !== '' && !isPartOfOther(one, other);

const haveOtherNumbers = ({ numbers }: Row, other: Card) =>
  numbers.length > 0 && other.numbers.length > 0 && !numbers.some((number) => other.numbers.includes(number));

/** Imports that brought this list, or a part of it: most of those who came with them stand in it. */
function importsOfList(rows: readonly Row[], cards: readonly Card[]): ReadonlySet<string> {
  const names = new Set(rows.map(({ name }) => name));
  const imports = groupedBy(cards, ({ person }) => person.aktarimId);
  imports.delete('');
  const isOfList = (came: readonly Card[]) =>
    came.filter(({ name }) => names.has(name)).length > came.length / 2;
  return new Set([...imports].flatMap(([id, came]) => (isOfList(came) ? id : [])));
}

/** A number on the wrong card is worse than none: "Müşteri" and "Ahmet Bey" may be anybody. */
function missingOnCard(row: Row, card: Card): KnownCustomer['missing'] {
  if (haveOtherAddresses(row, card) || haveOtherNumbers(row, card)) return undefined;
  const isNameAlone = row.numbers.length === 0 || card.numbers.length === 0;
  if (isNameAlone && !hasSurname(row.person.ad) && !hasSurname(card.person.ad)) return undefined;
  const [listed, stored] = [row.person, card.person];
  // Some programs write 0 where there is none: it would keep the next list's number away.
  const tel = stored.tel || (customerPhoneKey(listed.tel) && listed.tel);
  const adres = stored.adres || listed.adres;
  if (tel === stored.tel && adres === stored.adres) return undefined;
  const not = stored.not || listed.not;
  return { id: stored.id, update: customer.edited(stored, { ...stored, tel, adres, not }) };
}
