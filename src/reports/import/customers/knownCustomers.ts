import { groupedBy } from '#/kit/text/order';
import { customerPhoneKey } from '#/kit/text/phones';
import { isCoveredByLongerPhrase } from '#/kit/text/phrases';
import { searchKey } from '#/kit/text/turkish';
import { type CustomerRecord, isAsEntered, phonesOfCustomer } from '#/model/customer';
import { importedPhones } from '#/reports/import/customers/importedPhones';

interface Somebody {
  ad: string;
  adres: string;
  /** The first of his numbers: a caretaker's may stand behind it, at several houses. */
  phone: string;
}

/** Two numbers in one cell, or one with an extension, may have come in as one. */
const phoneKeys = (phone: string) =>
  [phone, ...importedPhones(phone)].map(customerPhoneKey).filter((key) => key !== '');

const isSameAddress = (a: string, b: string) =>
  searchKey(a) === searchKey(b) || isCoveredByLongerPhrase(a, b) || isCoveredByLongerPhrase(b, a);

/**
 * Who of a list is in the book already: by his number, or else by his name. Each customer of the book answers for one
 * name, so two of the same name still arrive as two, and an import that broke off can be repeated.
 */
export function knownCustomers<One extends Somebody>(
  list: readonly One[],
  book: readonly CustomerRecord[],
): ReadonlySet<One> {
  const known = new Set<One>();
  const answered = new Set<CustomerRecord>();

  const byPhone = new Map<string, CustomerRecord[]>();
  for (const one of book) {
    for (const key of phonesOfCustomer(one).flatMap(phoneKeys)) {
      byPhone.set(key, [...(byPhone.get(key) ?? []), one]);
    }
  }
  for (const one of list) {
    const found = phoneKeys(one.phone).flatMap((key) => byPhone.get(key) ?? []);
    if (found.length > 0) known.add(one);
    for (const each of found) answered.add(each);
  }

  const byName = groupedBy(book, ({ ad }) => searchKey(ad));
  const called = list.flatMap((one) => {
    const found = one.ad === '' || known.has(one) ? undefined : byName.get(searchKey(one.ad));
    return found ? [{ one, found }] : [];
  });
  function findByName(isSame: (one: One, inBook: CustomerRecord) => boolean) {
    for (const { one, found } of called) {
      const same = known.has(one)
        ? undefined
        : found.find((each) => !answered.has(each) && isSame(one, each));
      if (!same) continue;
      known.add(one);
      answered.add(same);
    }
  }
  findByName(
    ({ adres, phone }, each) => (adres !== '' || phone === '') && searchKey(adres) === searchKey(each.adres),
  );
  // Somebody may have written his mobile over the number of the list.
  findByName(({ adres, phone }, each) =>
    adres && each.adres ? isSameAddress(adres, each.adres) : phone === '',
  );
  // Whoever came with this list before is known by his name alone, once his card has been corrected.
  const imports = new Set([...answered].map(({ aktarimId }) => aktarimId).filter((id) => id !== ''));
  findByName((_, each) => imports.has(each.aktarimId) && !isAsEntered(each));
  return known;
}
