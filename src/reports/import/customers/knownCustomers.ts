import { groupedBy } from '#/kit/text/order';
import { customerPhoneKey } from '#/kit/text/phones';
import { isCoveredByLongerPhrase } from '#/kit/text/phrases';
import { searchKey } from '#/kit/text/turkish';
import { type CustomerRecord, isAsEntered, phonesOfCustomer } from '#/model/customer';
import { importedPhones } from '#/reports/import/customers/importedPhones';

interface Somebody extends Pick<CustomerRecord, 'ad' | 'tel' | 'adres' | 'not'> {
  /** The first number of his row. The others may be a caretaker's, who has several houses. */
  phone: string;
}

/** Two numbers in one cell, or one with an extension, may have come in as one. */
const phoneKeys = (phone: string) =>
  [phone, ...importedPhones(phone)].map(customerPhoneKey).filter((key) => key !== '');
const allPhoneKeys = (one: Pick<CustomerRecord, 'tel' | 'not'>) => phonesOfCustomer(one).flatMap(phoneKeys);

const isSameAddress = (a: string, b: string) =>
  searchKey(a) === searchKey(b) || isCoveredByLongerPhrase(a, b) || isCoveredByLongerPhrase(b, a);

/**
 * Of two with the same name. A number may have come in without its code, and somebody may have written his mobile over
 * the one of the list.
 */
function isSamePerson(one: Somebody, inBook: CustomerRecord): boolean {
  const phones = allPhoneKeys(inBook);
  if (allPhoneKeys(one).some((key) => phones.some((other) => key.endsWith(other)))) return true;
  if (one.adres && inBook.adres) return isSameAddress(one.adres, inBook.adres);
  return one.phone === '' || inBook.tel === '';
}

/**
 * Who of a list is in the book already: by his number, or else by his name. Each customer of the book answers for one
 * of the list, so two of the same name still arrive as two, and an import that broke off can be repeated.
 */
export function knownCustomers<One extends Somebody>(
  list: readonly One[],
  book: readonly CustomerRecord[],
): ReadonlySet<One> {
  const known = new Set<One>();
  const answered = new Set<CustomerRecord>();
  function answer(one: One, inBook: CustomerRecord) {
    known.add(one);
    answered.add(inBook);
  }

  const phones = book.flatMap((one) =>
    phonesOfCustomer(one)
      .flatMap(phoneKeys)
      .map((key) => ({ key, one })),
  );
  const byPhone = groupedBy(phones, ({ key }) => key);
  const byName = groupedBy(book, ({ ad }) => searchKey(ad));
  const sameName = new Map(list.map((one) => [one, one.ad ? (byName.get(searchKey(one.ad)) ?? []) : []]));
  for (const one of list) {
    const found = phoneKeys(one.phone).flatMap((key) => byPhone.get(key) ?? []);
    // Several may share it.
    const called = found.find((each) => sameName.get(one)!.includes(each.one)) ?? found[0];
    if (called) answer(one, called.one);
  }

  function findByName(isSame: typeof isSamePerson) {
    for (const [one, all] of sameName) {
      const found = known.has(one) ? undefined : all.find((each) => !answered.has(each) && isSame(one, each));
      if (found) answer(one, found);
    }
  }
  findByName((one, each) => searchKey(one.adres) === searchKey(each.adres) && isSamePerson(one, each));
  findByName(isSamePerson);
  // Who came with this list before is known by his name alone, once somebody has corrected his card.
  const imports = new Set([...answered].map(({ aktarimId }) => aktarimId).filter((id) => id !== ''));
  findByName((_, each) => imports.has(each.aktarimId) && !isAsEntered(each));
  return known;
}
