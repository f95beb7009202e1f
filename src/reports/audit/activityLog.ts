/*
 * Holds the rules of the activity log apart from its display: which entries concern a customer,
 * which match the filters, where a day begins and what an empty list says. They are pure functions
 * over entries already loaded, and the present day is passed in, so the same input gives the same
 * rows.
 */
import { isSameDay } from '#/kit/text/calendar';
import { formatDayRelative } from '#/kit/text/dates';
import { formatNumberTr } from '#/kit/text/numbers';
import { equalsFoldedTr, foldForSearch } from '#/kit/text/turkish';
import type { ActivityLogEntry } from '#/model/activityLogEntry';

/** What is asked for; "" are all. */
export const activityKinds: Record<string, string> = {
  '': 'Hepsi',
  teklif: 'Teklif',
  gorusme: 'Görüşme',
  is: 'İş',
  malzeme: 'Malzeme',
  odeme: 'Ödeme',
  ekip: 'Ekip',
  stok: 'Stok',
  toptanci: 'Toptancı',
  kasa: 'Kasa',
  silme: 'Silme',
  personel: 'Personel',
};

export interface LoggedCustomer {
  id: string;
  name: string;
}

/** Some entries only know the customer's name. */
export function isAboutCustomer({ musteriId, musteriAd }: ActivityLogEntry, { id, name }: LoggedCustomer) {
  // An id decides alone, even when the names are equal, because two customers may share a name.
  if (musteriId) return musteriId === id;
  // A blank name is ruled out first, as it would equal the blank name of an entry without a
  // customer.
  return name.trim() !== '' && equalsFoldedTr(musteriAd.trim(), name.trim());
}

/**
 * Kind and text both have to fit. Blank text is contained in every string, so it filters nothing.
 */
export function matchesFilters(entry: ActivityLogEntry, kind: string, typed: string): boolean {
  if (kind && entry.tur !== kind) return false;
  const { yazi, musteriAd, yapanAd } = entry;
  return foldForSearch([yazi, musteriAd, yapanAd].join(' ')).includes(foldForSearch(typed.trim()));
}

interface ActivityRow {
  id: string;
  entry: ActivityLogEntry;
  /** Over the first entry of a day. */
  heading?: string;
}

/**
 * Expects the entries in order of time: a heading is set where the day differs from the entry just
 * before, so an unsorted list would repeat headings.
 */
export const rowsByDay = (entries: readonly ActivityLogEntry[], today: Date): ActivityRow[] =>
  entries.map((entry, index) => {
    const before = entries[index - 1];
    const isFirst = !before || !isSameDay(before.tarih, entry.tarih);
    // Spreading false adds nothing, so later entries of a day have no heading key at all.
    return { id: entry.id, entry, ...(isFirst && { heading: formatDayRelative(entry.tarih, today) }) };
  });

interface NothingFound {
  /** Entries that were looked through, and those of the customer among them. */
  loaded: number;
  /**
   * Above zero, the customer does have entries and the filter alone hides them.
   */
  ofCustomer: number;
  hasOlder: boolean;
  isOneCustomer: boolean;
}

export function nothingFoundText({ loaded, ofCustomer, hasOlder, isOneCustomer }: NothingFound): string {
  // Has to come first: with 3 of 1,200 entries about the customer, "none in the last 1.200" would
  // be untrue.
  if (ofCustomer > 0) return 'Bu süzgece uyan işlem yok.';
  if (hasOlder) {
    const what = isOneCustomer ? 'bu müşteriye ait kayıt' : 'kayıt';
    return `Son ${formatNumberTr(loaded)} işlemde ${what} yok. Daha eskilerine aşağıdan bakabilirsin.`;
  }
  return isOneCustomer
    ? 'Bu müşteriyle ilgili henüz işlem yok.'
    : 'Henüz işlem yok. Teklif, randevu, depo ve ödeme adımları burada kim yaptıysa adıyla görünür.';
}
