/*
 * Answers one query with a flat list of rows for customers, devices, jobs and quotes, each
 * carrying its record and the texts to show. A typed query is folded, made into a matcher and run
 * over each list until that kind's limit is full; the records that pass then become rows. An empty
 * query skips all this. The matchers share one module-wide cache of folded texts, keyed by the
 * record object, so a changed record has to arrive as a new object to be found by its new texts.
 */
import { formatDayMonthTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { compareByDateDescending, compareDates } from '#/kit/text/order';
import { formatPhoneTr, searchedDigits, soughtDigits } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { foldForSearch, separateWords } from '#/kit/text/turkish';
import { type AppointmentRecord, appointmentWork } from '#/model/appointment';
import { appointmentMark } from '#/model/appointmentMarks';
import { type CustomerRecord, customerDisplayName, phonesOfCustomer } from '#/model/customer';
import { type CustomerDeviceRecord, deviceTitle } from '#/model/device';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { whoGoes } from '#/model/technicianWhoLeft';
import { type UserRecord, unlessOwnName } from '#/model/user';
import { showsRemainingBalance } from '#/quotes/page/quotePageTexts';
import { quoteStatusBadge } from '#/quotes/quoteStatus';
import { hasSoughtNumber, soughtQuoteNumber } from '#/quotes/search/soughtQuoteNumber';

/** All that one search looks through; each list as far as the person may see it. */
export interface Searched {
  /** Also those that no list shows: prospects of a salesperson, and the archive. */
  customers: readonly CustomerRecord[];
  /**
   * Shown for an empty query only; typed ones look through `customers`.
   */
  listed: readonly CustomerRecord[];
  devices: readonly CustomerDeviceRecord[];
  appointments: readonly AppointmentRecord[];
  quotes: readonly QuoteRecord[];
  business: UserRecord;
}

interface Found {
  title: string;
  subtitle: string;
  phone?: string;
}
/**
 * `kind` settles the type of `record`, so a switch over it needs no casts.
 */
export type SearchResult = Found &
  (
    | { kind: 'musteri'; record: CustomerRecord }
    | { kind: 'cihaz'; record: CustomerDeviceRecord }
    | { kind: 'is'; record: AppointmentRecord }
    | { kind: 'teklif'; record: QuoteRecord }
  );

const mostRecent = 6;
/**
 * Each kind is cut by itself, so many customers can't push out a quote; a full answer has 8 + 6 +
 * 6 + 6 = 26 rows.
 */
const mostOfKind = { musteri: 8, cihaz: 6, is: 6, teklif: 6 };

/** Customers first, then devices, jobs and quotes; with nothing typed, the customers that changed last. */
export function globalSearchResults(query: string, searched: Searched, now: Date): SearchResult[] {
  const { customers, devices, appointments, quotes, business } = searched;
  const sought = foldForSearch(query.trim());
  if (!sought) {
    // `toSorted` leaves the caller's list as it is; `b` before `a` puts the latest change first.
    return searched.listed
      .toSorted((a, b) => compareDates(b.guncelleme, a.guncelleme))
      .slice(0, mostRecent)
      .map(customerResult);
  }
  const isMeant = matcherFor(sought);
  const namesById = new Map(customers.map((one) => [one.id, customerDisplayName(one)]));
  const ownerOf = (device: CustomerDeviceRecord) => namesById.get(device.musteriId) ?? '';
  return [
    ...soughtCustomers(sought, customers).map(customerResult),
    ...first(mostOfKind.cihaz, devices, (one) => {
      // The name is passed as the neighbour, so a renamed owner gets the device folded anew.
      const owner = ownerOf(one);
      const texts = () => [deviceTitle(one), one.meslekAdi, one.konum, one.model, one.seriNo, owner];
      return isMeant(one, owner, texts);
    }).map((one) => deviceResult(one, ownerOf(one))),
    ...first(
      mostOfKind.is,
      appointments,
      (one) =>
        one.durum !== 'iptal' &&
        isMeant(one, '', () => [one.musteriAd, one.aciklama, one.cihazBaslik, one.atananAd]),
    ).map((one) => jobResult(one, business, now)),
    ...soughtQuotes(sought, quotes).map((one) => quoteResult(one, business, now)),
  ];
}

/** The offer of that number is there, however many newer ones have its digits too. */
function soughtQuotes(sought: string, quotes: readonly QuoteRecord[]): QuoteRecord[] {
  const most = mostOfKind.teklif;
  const number = soughtQuoteNumber(sought);
  const isMeant = matcherFor(sought);
  const numbered = number ? first(most, quotes, (one) => hasSoughtNumber(one, number)) : [];
  const others = first(most, quotes, (one) =>
    isMeant(one, '', () => [quoteNumberLabel(one), one.musteriAd, one.aciklama]),
  );
  // The set keeps first places, so the numbered ones survive the cut, and only then is it sorted
  // by date: with 411 sought among 4110 to 4115, 4115 drops out and 411 stays.
  return [...new Set([...numbered, ...others])].slice(0, most).sort(compareByDateDescending);
}

/** Those who have the words apart from each other come last. */
function soughtCustomers(sought: string, customers: readonly CustomerRecord[]): CustomerRecord[] {
  const most = mostOfKind.musteri;
  // A customer passes when every word is in some text of his, not necessarily the same one: `moda
  // ece` meets the address Moda and the name Ece Demir.
  const having = (words: string[]) => {
    const matchers = words.map(matcherFor);
    return first(most, customers, (one) =>
      matchers.every((isMeant) =>
        isMeant(one, '', () => [
          customerDisplayName(one),
          ...phonesOfCustomer(one).map(searchedDigits),
          one.adres,
        ]),
      ),
    );
  };
  // A quote number stays in one piece: split, the `2233` of `t 2233` would match a phone by
  // itself.
  const apart = soughtQuoteNumber(sought) ? [] : separateWords(sought);
  const found = having([sought]);
  return apart.length === 0 ? found : [...new Set([...found, ...having(apart)])].slice(0, most);
}

/**
 * Takes matches in the order of the list and stops at `count`, so the records after that aren't
 * folded.
 */
function first<T>(count: number, records: readonly T[], isMeant: (one: T) => boolean): T[] {
  const found: T[] = [];
  for (const one of records) {
    if (found.length === count) break;
    if (isMeant(one)) found.push(one);
  }
  return found;
}

/** Folded once per record: with every letter, all of them are looked through. */
const keys = new WeakMap<object, { neighbour: string; words: string; digits: string }>();

/** `neighbour` is the part of the texts that comes from another record, and may change without this one. */
function matcherFor(sought: string) {
  // A query that names a quote isn't compared by digits, so `T-4471` misses the serial number
  // BX-4471.
  const number = soughtQuoteNumber(sought)?.isNamed ? '' : soughtDigits(sought);
  return (record: object, neighbour: string, texts: () => string[]): boolean => {
    let key = keys.get(record);
    if (key?.neighbour !== neighbour) {
      // Cached under the record alone, so the same object must come with the same texts in every
      // call. The line breaks stay in `digits`, which keeps the end of one number and the start of
      // the next from making a match.
      const all = texts().join('\n');
      key = { neighbour, words: foldForSearch(all), digits: all.replace(/[^\d\n]/g, '') };
      keys.set(record, key);
    }
    // One or two digits would match almost any phone, so digits count from three on.
    return key.words.includes(sought) || (number.length >= 3 && key.digits.includes(number));
  };
}

function customerResult(record: CustomerRecord): SearchResult {
  const phone = formatPhoneTr(record.tel);
  return {
    kind: 'musteri',
    record,
    phone: record.tel,
    title: customerDisplayName(record),
    subtitle: joinNonBlankWithDot([phone, record.adres, record.arsiv ? 'arşivde' : '']),
  };
}

/**
 * An empty serial number stays an empty string here, which drops out of the joined subtitle.
 */
const deviceResult = (record: CustomerDeviceRecord, owner: string): SearchResult => ({
  kind: 'cihaz',
  record,
  title: deviceTitle(record),
  subtitle: joinNonBlankWithDot([owner, record.konum, record.seriNo && `seri no ${record.seriNo}`]),
});

export const appointmentTitle = (one: AppointmentRecord) => appointmentWork(one) || 'İş';

const jobResult = (record: AppointmentRecord, business: UserRecord, now: Date): SearchResult => ({
  kind: 'is',
  record,
  title: appointmentTitle(record),
  subtitle: joinNonBlankWithDot([
    record.musteriAd,
    formatDayMonthTime(record.zaman),
    unlessOwnName(whoGoes(record, business), business),
    appointmentMark(record, { today: now, business }).text,
  ]),
});

export const quoteTitle = (one: QuoteRecord) => `${quoteNumberLabel(one)} · ${one.aciklama || 'Teklif'}`;

const quoteResult = (record: QuoteRecord, business: UserRecord, now: Date): SearchResult => ({
  kind: 'teklif',
  record,
  title: quoteTitle(record),
  subtitle: joinNonBlankWithDot([
    record.musteriAd,
    formatLira(quoteNetTotal(record)),
    quoteStatusBadge(record, now, showsRemainingBalance(business)).text,
  ]),
});
