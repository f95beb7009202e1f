import { groupedBy } from '#/kit/text/order';
import { customerPhoneKey } from '#/kit/text/phones';
import { isCoveredByLongerPhrase } from '#/kit/text/phrases';
import { searchKey } from '#/kit/text/turkish';
import { type CustomerRecord, isAsEntered, phonesOfCustomer } from '#/model/customer';
import { importedPhones } from '#/reports/import/customers/importedPhones';

type Person = Pick<CustomerRecord, 'ad' | 'tel' | 'adres' | 'not'>;
interface ListedPerson extends Person {
  /** The first number of his row. The others may be a caretaker's, who has several houses. */
  phone: string;
}

/** Two numbers in one cell, or one with an extension, may have come in as one. */
const phoneKeys = (phone: string) =>
  [phone, ...importedPhones(phone)].map(customerPhoneKey).filter((key) => key !== '');
const allPhoneKeys = (one: Person) => phonesOfCustomer(one).flatMap(phoneKeys);

/** Of two with one name. Somebody may have written his mobile over the number of the list. */
const fits = (one: ListedPerson, inBook: Person) =>
  one.adres && inBook.adres
    ? isCoveredByLongerPhrase(one.adres, inBook.adres) || isCoveredByLongerPhrase(inBook.adres, one.adres)
    : one.phone === '' || inBook.tel === '';

/** What so many are called, such as "Müşteri", is nobody's name. */
const mostOfOneName = 30;

/**
 * Who of a list is in the book already: by his number, or else by his name. By his name each customer of the book
 * answers for one of the list, so two who are called the same arrive as two, and an import that broke off can be repeated.
 */
export function knownCustomers<One extends ListedPerson>(
  list: readonly One[],
  book: readonly CustomerRecord[],
): ReadonlySet<One> {
  const known = new Set<One>();
  const answered = new Set<CustomerRecord>();
  const isFree = (inBook: CustomerRecord) => !answered.has(inBook);

  /** Who isn't known yet is looked for by what both of them have. */
  function find(
    keysOf: (one: Person) => readonly string[],
    isSame: (inBook: CustomerRecord, one: One) => boolean,
    soughtKeys: (one: One) => readonly string[] = keysOf,
  ) {
    const keys = book.flatMap((inBook) => keysOf(inBook).map((key) => ({ key, inBook })));
    const byKey = groupedBy(keys, ({ key }) => key);
    for (const one of list) {
      if (known.has(one)) continue;
      const alike = soughtKeys(one).flatMap((key) => byKey.get(key) ?? []);
      const found = alike.find(({ inBook }) => isSame(inBook, one));
      if (!found) continue;
      known.add(one);
      answered.add(found.inBook);
    }
  }
  const nameOf = ({ ad }: Person) => searchKey(ad);
  // Some numbers came in without their code.
  find((one) => (one.ad ? allPhoneKeys(one).map((key) => `${nameOf(one)} ${key.slice(-7)}`) : []), isFree);
  find(
    allPhoneKeys,
    () => true,
    ({ phone }) => phoneKeys(phone),
  );
  find(
    (one) => (one.ad && (one.adres || !one.tel) ? [`${nameOf(one)}, ${searchKey(one.adres)}`] : []),
    isFree,
  );

  const sameName = groupedBy(book, nameOf);
  const ownName = (one: Person) =>
    one.ad && (sameName.get(nameOf(one))?.length ?? 0) <= mostOfOneName ? [nameOf(one)] : [];
  find(ownName, (inBook, one) => isFree(inBook) && fits(one, inBook));
  // Who came with this list before is known by his name alone, once somebody has corrected his card.
  const imports = new Set([...answered].map(({ aktarimId }) => aktarimId).filter((id) => id !== ''));
  find(ownName, (inBook) => isFree(inBook) && imports.has(inBook.aktarimId) && !isAsEntered(inBook));
  return known;
}
