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
const allPhoneKeys = (one: Person) => phonesOfCustomer(one).flatMap(phoneKeys);

const nameOf = ({ ad }: Person) => searchKey(ad);

/** Thousands may be called "Müşteri". */
const mostCompared = 30;

/** Imports that brought this list, or a part of it: most of those who came with them stand in it. */
function importsOfList(list: readonly Person[], book: readonly CustomerRecord[]): ReadonlySet<string> {
  const names = new Set(list.map(nameOf));
  const imports = groupedBy(book, ({ aktarimId }) => aktarimId);
  imports.delete('');
  const isOfList = (came: readonly Person[]) =>
    came.filter((one) => names.has(nameOf(one))).length > came.length / 2;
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
  const known = new Set<One>();
  const answered = new Set<CustomerRecord>();
  function answer(one: One, inBook: CustomerRecord | undefined) {
    if (!inBook) return;
    known.add(one);
    answered.add(inBook);
  }

  const byPhone = new Map(
    book.flatMap((inBook) => allPhoneKeys(inBook).map((phone) => [phone, inBook] as const)),
  );
  for (const one of list) answer(one, phoneKeys(one.phone).flatMap((phone) => byPhone.get(phone) ?? [])[0]);

  const byName = groupedBy(book, nameOf);
  byName.delete('');
  const imports = importsOfList(list, book);
  // The surest first. Who came with this list is known by his name alone: somebody may have corrected his card since.
  const signs: ((one: One, inBook: CustomerRecord) => boolean)[] = [
    (one, inBook) => allPhoneKeys(one).some((phone) => allPhoneKeys(inBook).includes(phone)),
    ({ adres }, inBook) => adres !== '' && searchKey(adres) === searchKey(inBook.adres),
    ({ adres, phone }, inBook) =>
      adres && inBook.adres
        ? isCoveredByLongerPhrase(adres, inBook.adres) || isCoveredByLongerPhrase(inBook.adres, adres)
        : phone === '',
    (_, { aktarimId }) => imports.has(aktarimId),
  ];
  for (const isSame of signs) {
    for (const one of list) {
      if (known.has(one)) continue;
      const free = (byName.get(nameOf(one)) ?? []).filter((inBook) => !answered.has(inBook));
      answer(
        one,
        free.slice(0, mostCompared).find((inBook) => isSame(one, inBook)),
      );
    }
  }
  return known;
}
