import { groupedBy } from '#/kit/text/order';
import { customerPhoneKey } from '#/kit/text/phones';
import { isCoveredByLongerPhrase } from '#/kit/text/phrases';
import { searchKey } from '#/kit/text/turkish';
import { type CustomerRecord, phonesOfCustomer } from '#/model/customer';
import { importedPhones } from '#/reports/import/customers/importedPhones';

type Person = Pick<CustomerRecord, 'ad' | 'tel' | 'adres' | 'not'>;
interface ListedPerson extends Person {
  /** The first number of his row. The others may be a caretaker's, who has several houses. */
  phone: string;
}

/** Two numbers in one cell, or one with an extension, may have come in as one. */
const phoneKeys = (phone: string) =>
  [phone, ...importedPhones(phone)].map(customerPhoneKey).filter((key) => key !== '');

const withKeys = <One extends Person>(one: One) => ({
  one,
  name: searchKey(one.ad),
  address: searchKey(one.adres),
  phones: phonesOfCustomer(one).flatMap(phoneKeys),
});
type Keyed<One extends Person> = ReturnType<typeof withKeys<One>>;

/** Thousands may be called "Müşteri". */
const mostCompared = 30;

/** Imports that brought this list, or a part of it: most of those who came with them stand in it. */
function importsOfList(list: readonly Keyed<Person>[], book: readonly Keyed<CustomerRecord>[]) {
  const names = new Set(list.map(({ name }) => name));
  const imports = groupedBy(book, ({ one }) => one.aktarimId);
  imports.delete('');
  const isOfList = (came: readonly Keyed<CustomerRecord>[]) =>
    came.filter(({ name }) => names.has(name)).length > came.length / 2;
  return new Set([...imports].flatMap(([id, came]) => (isOfList(came) ? id : [])));
}

/**
 * Who of a list is in the book already: by his number, or else by his name. Each customer of the book answers for one of
 * the list, so two who are called the same arrive as two, and an import that broke off can be repeated.
 */
export function knownCustomers<One extends ListedPerson>(
  list: readonly One[],
  book: readonly CustomerRecord[],
): ReadonlySet<One> {
  const listed = list.map(withKeys);
  const cards = book.map(withKeys);
  type Listed = (typeof listed)[number];
  type Card = (typeof cards)[number];
  const known = new Set<One>();
  const answered = new Set<Card>();

  function answer({ one }: Listed, card: Card | undefined) {
    if (!card) return;
    known.add(one);
    answered.add(card);
  }
  const byPhone = new Map(cards.flatMap((card) => card.phones.map((phone) => [phone, card] as const)));
  for (const person of listed) {
    answer(person, phoneKeys(person.one.phone).flatMap((phone) => byPhone.get(phone) ?? [])[0]);
  }

  const byName = groupedBy(cards, ({ name }) => name);
  byName.delete('');
  const imports = importsOfList(listed, cards);
  // The surest first. Who came with this list is known by his name alone: somebody may have corrected his card since.
  const signs: ((person: Listed, card: Card) => boolean)[] = [
    ({ phones }, card) => phones.some((phone) => card.phones.includes(phone)),
    ({ address }, card) => address !== '' && address === card.address,
    ({ one }, { one: { adres } }) =>
      one.adres && adres
        ? isCoveredByLongerPhrase(one.adres, adres) || isCoveredByLongerPhrase(adres, one.adres)
        : one.phone === '',
    (_, card) => imports.has(card.one.aktarimId),
  ];
  for (const isSame of signs) {
    for (const person of listed) {
      if (known.has(person.one)) continue;
      const free = (byName.get(person.name) ?? []).filter((card) => !answered.has(card));
      answer(
        person,
        free.slice(0, mostCompared).find((card) => isSame(person, card)),
      );
    }
  }
  return known;
}
