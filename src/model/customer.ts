import { formatPersonOrPlace } from '#/kit/text/names';
import { formatPhoneTr, searchedDigits, soughtDigits } from '#/kit/text/phones';
import { equalsFoldedTr, findByWords, foldForSearch } from '#/kit/text/turkish';
import type { CollectionName } from '#/model/collections';
import { date, dateOrNow, type RecordOf, record, text, truth, typedText } from '#/model/record';
import { onlySellsHere, type UserRights } from '#/model/rights';
import type { UserRecord } from '#/model/user';
import { type Fields, removed, serverTime } from '#/model/writes';

export const customer = record({
  ad: typedText,
  /** As typed; `customerPhoneKey` compares. */
  tel: typedText,
  adres: typedText,
  not: typedText,
  olusturma: dateOrNow,
  guncelleme: dateOrNow,
  sonIs: date.leftOutWhenEmpty,
  kaynak: text.leftOutWhenEmpty,
  satisciUid: text.leftOutWhenEmpty,
  /** A prospect of a salesperson who sees only his own customers. */
  aday: truth.leftOutWhenEmpty,
  isletme: truth.leftOutWhenEmpty,
  arsiv: truth.leftOutWhenEmpty,
  arsivTarihi: date.leftOutWhenEmpty,
  arsivleyen: text.leftOutWhenEmpty,
  /** The import that he came with. */
  aktarimId: text.leftOutWhenEmpty,
});
export type CustomerRecord = RecordOf<typeof customer>;

/**
 * What a record that names a customer is called. While there is one he can't be deleted: he would be missing from it.
 * His devices go with him.
 */
export const recordsOfCustomer = {
  isler: 'iş kaydı',
  teklifler: 'teklif',
  tahsilatlar: 'tahsilat',
  randevular: 'randevu',
  sozlesmeler: 'sözleşme',
  atolyeKayitlari: 'atölye kaydı',
} satisfies { [collection in CollectionName]?: string };

export const customerArchiveFields = (archive: boolean, by: string): Fields =>
  archive
    ? { arsiv: true, arsivTarihi: serverTime, arsivleyen: by }
    : { arsiv: removed, arsivTarihi: removed, arsivleyen: removed };

/** Nobody has worked with him since he was entered: edits, devices, visits and jobs all move `guncelleme`. */
export const isAsEntered = ({
  olusturma,
  guncelleme,
  arsiv,
}: Pick<CustomerRecord, 'olusturma' | 'guncelleme' | 'arsiv'>) =>
  guncelleme.getTime() === olusturma.getTime() && !arsiv;

/** Brings the customer to the top of the list; `lastJob` only when a job was added. */
export const customerActivityFields = (now: Date, lastJob?: Date): Fields =>
  lastJob ? { guncelleme: now, sonIs: lastJob } : { guncelleme: now };

export const customerDisplayName = ({ ad, tel }: Pick<CustomerRecord, 'ad' | 'tel'>) =>
  ad.trim() || formatPhoneTr(tel) || 'İsimsiz müşteri';

/** Made once per list: a page of many rows looks for a customer of thousands in each of them. */
const customersById = new WeakMap<readonly CustomerRecord[], Map<string, CustomerRecord>>();

export function findCustomerById(
  customers: readonly CustomerRecord[],
  id: string,
): CustomerRecord | undefined {
  let byId = customersById.get(customers);
  if (!byId) {
    byId = new Map(customers.map((one) => [one.id, one]));
    customersById.set(customers, byId);
  }
  return byId.get(id);
}

export function customerNameById(customers: readonly CustomerRecord[], id: string): string {
  const found = findCustomerById(customers, id);
  return found ? customerDisplayName(found) : 'Müşteri';
}

/** His number, or else his address, where another customer is called the same; "" where his name is enough. */
export function distinctionOfCustomer(customers: readonly CustomerRecord[], one: CustomerRecord): string {
  const isCalledSame = ({ id, ad }: CustomerRecord) =>
    id !== one.id && ad.length === one.ad.length && equalsFoldedTr(ad, one.ad);
  return one.ad && customers.some(isCalledSame) ? formatPhoneTr(one.tel) || one.adres : '';
}

/** A company's name stays as on its invoices. */
export const customerNameForDocuments = (name: string, isCompany: boolean) =>
  isCompany ? name.trim() : formatPersonOrPlace(name);

/**
 * A salesperson's own affair until he buys: nobody else sees him. Once that one has left, or does more than selling, he
 * is the firm's, or nobody would find him.
 */
export const isProspect = ({ aday, satisciUid }: CustomerRecord, business: UserRecord) =>
  business.isletme && aday && onlySellsHere(business, satisciUid);

export function isCustomerListed(
  one: CustomerRecord,
  viewer: { business: UserRecord; rights: UserRights },
  includeArchived = false,
): boolean {
  if (!viewer.rights.isSalesOnly && isProspect(one, viewer.business)) return false;
  return includeArchived || !one.arsiv;
}

/** An imported list may have several numbers of one customer: his card holds one, the others follow this in his note. */
export const otherPhonesInNote = 'Diğer tel: ';

/** That of his card, and what an import wrote into his note. */
export function phonesOfCustomer({ tel, not }: Pick<CustomerRecord, 'tel' | 'not'>): string[] {
  const [, others = ''] = not.split(otherPhonesInNote);
  return [tel, ...(others.match(/[(+\d][-+.() \d]{6,}/g) ?? [])];
}

/** Folded once per record: the search runs through thousands of customers with every letter. */
const searchTexts = new WeakMap<CustomerRecord, { words: string; digits: string }>();
export function customerSearchTexts(one: CustomerRecord) {
  let texts = searchTexts.get(one);
  if (!texts) {
    texts = {
      words: foldForSearch(`${one.ad}\n${one.adres}\n${one.not}`),
      digits: phonesOfCustomer(one).map(searchedDigits).join('\n'),
    };
    searchTexts.set(one, texts);
  }
  return texts;
}

/**
 * Who is meant by what was typed. Two digits look in the texts only; from three on, in phone numbers too. "Ara" has a
 * search of its own, `soughtCustomers`.
 */
export function findCustomers(customers: readonly CustomerRecord[], query: string): CustomerRecord[] {
  return findByWords(customers, foldForSearch(query.trim()), (text) => {
    const number = soughtDigits(text);
    return (one) => {
      const { words, digits } = customerSearchTexts(one);
      return words.includes(text) || (number.length >= 3 && digits.includes(number));
    };
  });
}
