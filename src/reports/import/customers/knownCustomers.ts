import { groupedBy } from '#/kit/text/order';
import { customerPhoneKey } from '#/kit/text/phones';
import { isCoveredByLongerPhrase } from '#/kit/text/phrases';
import { searchKey } from '#/kit/text/turkish';
import { type CustomerRecord, customer, phonesOfCustomer } from '#/model/customer';
import type { Fields } from '#/model/writes';
import { importedPhones } from '#/reports/import/customers/importedPhones';

interface Person extends Pick<CustomerRecord, 'ad' | 'tel' | 'adres' | 'not'> {
  /** The first number of a row. The others may be a caretaker's, who has several houses. */
  phone?: string;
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
export function knownCustomers<One extends Person>(
  list: readonly One[],
  book: readonly CustomerRecord[],
): ReadonlyMap<One, KnownCustomer> {
  const rows = list.map(signsOf);
  const repeated = repeatedRows(rows);
  const listed = rows.filter((row) => !repeated.has(row));
  const cards = book.map(signsOf);
  const byName = groupedBy<Signs, string>([...listed, ...cards], ({ name }) => name);

  const known = new Map<One, KnownCustomer>();
  for (const { person } of repeated) known.set(person, { state: 'dosyadaTekrar' });
  for (const [row, card] of cardsOfRows(listed, cards)) {
    const isCalledSame = row.name === card.name;
    const hasNamesake = byName.get(row.name)!.length > 2;
    known.set(row.person, {
      state: isCalledSame || row.name === '' ? 'kayitli' : 'baskaAdla',
      missing: isCalledSame && !hasNamesake ? missingOnCard(row, card) : undefined,
    });
  }
  return known;
}

/** Two numbers in one cell, or one with an extension, may have come in as one. */
function phoneKeys(phones: readonly string[]): string[] {
  const keys = phones.flatMap((phone) => [phone, ...importedPhones(phone)]).map(customerPhoneKey);
  return [...new Set(keys)].filter((key) => key !== '');
}

/** What tells who somebody is, worked out once: thousands are compared. */
const signsOf = <One extends Person>(person: One) => ({
  person,
  name: searchKey(person.ad),
  numbers: phoneKeys(phonesOfCustomer(person)),
});
type Signs<One extends Person = Person> = ReturnType<typeof signsOf<One>>;
type Card = Signs<CustomerRecord>;

const numbersWithName = ({ numbers }: Signs, name: string) => numbers.map((number) => `${number} ${name}`);

/** Who has no name is whoever has his number. */
function repeatedRows<Row extends Signs>(rows: readonly Row[]): ReadonlySet<Row> {
  const seen = new Set<string>();
  const repeated = new Set<Row>();
  const named = rows.filter(({ name }) => name !== '');
  const nameless = rows.filter(({ name }) => name === '');
  for (const row of [...named, ...nameless]) {
    const keys = numbersWithName(row, row.name);
    if (keys.some((key) => seen.has(key))) repeated.add(row);
    for (const key of [...keys, ...numbersWithName(row, '')]) seen.add(key);
  }
  return repeated;
}

/** One may say more, and cut words short: "Lale Cad. 5" is in "Lale Caddesi 5, Moda". But house 1 isn't house 12. */
function haveOtherAddresses({ person: a }: Signs, { person: b }: Signs): boolean {
  if (a.adres === '' || b.adres === '' || searchKey(a.adres) === searchKey(b.adres)) return false;
  const [one, other] = [a, b].map(({ adres }) => adres.replace(/\d+/g, '$&x')) as [string, string];
  return !isCoveredByLongerPhrase(one, other) && !isCoveredByLongerPhrase(other, one);
}

const haveOtherNumbers = ({ numbers }: Signs, other: Signs) =>
  numbers.length > 0 && other.numbers.length > 0 && !numbers.some((number) => other.numbers.includes(number));

/** Each district has a "Güneş Apartmanı": with another number it is the same only in the same house. */
const isLikely = (row: Signs, card: Signs) =>
  !haveOtherAddresses(row, card) &&
  (!haveOtherNumbers(row, card) || [row, card].every(({ person }) => /\d/.test(person.adres)));

/** With his name his number, or else his address. */
const nameWithMore = (one: Signs) =>
  one.numbers.length > 0 ? numbersWithName(one, one.name) : [`${searchKey(one.person.adres)} ${one.name}`];
const nameAlone = ({ name }: Signs) => (name ? [name] : []);
const numberAlone = ({ person, numbers }: Signs) =>
  person.phone === undefined ? numbers : phoneKeys([person.phone]);

/** Thousands may be called "Müşteri". A number on more cards than these, as "0000000000", tells of nobody. */
const mostCompared = 30;

/** Who stands on which card. It may have been corrected since: the surest signs come first. */
function cardsOfRows<Row extends Signs>(
  rows: readonly Row[],
  cards: readonly Card[],
): ReadonlyMap<Row, Card> {
  const found = new Map<Row, Card>();
  const free = new Set(cards);
  function find(
    signsOfOne: (one: Signs) => readonly string[],
    isSame: (row: Row, card: Card, alike: number) => boolean,
  ) {
    const pairs = cards.flatMap((card) => signsOfOne(card).map((sign) => ({ sign, card })));
    const bySign = groupedBy(pairs, ({ sign }) => sign);
    for (const row of rows) {
      if (found.has(row)) continue;
      for (const sign of signsOfOne(row)) {
        const alike = bySign.get(sign) ?? [];
        const match = alike
          .filter(({ card }) => free.has(card))
          .slice(0, mostCompared)
          .find(({ card }) => isSame(row, card, alike.length));
        if (!match) continue;
        found.set(row, match.card);
        free.delete(match.card);
        break;
      }
    }
  }
  const imports = importsOfList(rows, cards);
  find(nameWithMore, () => true);
  find(nameAlone, isLikely);
  find(
    numberAlone,
    (row, card, alike) => alike <= mostCompared && (row.name === '' || !haveOtherAddresses(row, card)),
  );
  find(nameAlone, (_, { person }) => imports.has(person.aktarimId));
  return found;
}

/** Imports that brought this list, or a part of it: most of those who came with them stand in it. */
function importsOfList(rows: readonly Signs[], cards: readonly Card[]): ReadonlySet<string> {
  const names = new Set(rows.map(({ name }) => name));
  const imports = groupedBy(cards, ({ person }) => person.aktarimId);
  imports.delete('');
  const isOfList = (came: readonly Card[]) =>
    came.filter(({ name }) => names.has(name)).length > came.length / 2;
  return new Set([...imports].flatMap(([id, came]) => (isOfList(came) ? id : [])));
}

/** A number on the wrong card is worse than none. */
function missingOnCard(row: Signs, card: Card): KnownCustomer['missing'] {
  if (haveOtherAddresses(row, card) || haveOtherNumbers(row, card)) return undefined;
  const [listed, stored] = [row.person, card.person];
  const tel = stored.tel || listed.tel;
  const adres = stored.adres || listed.adres;
  if (tel === stored.tel && adres === stored.adres) return undefined;
  const not = stored.not || listed.not;
  return { id: stored.id, update: customer.edited(stored, { ...stored, tel, adres, not }) };
}
