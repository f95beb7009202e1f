import { daysBetween } from '#/kit/text/calendar';
import { compareTurkish } from '#/kit/text/turkish';

/** Plain character order; `localeCompare` would sort by the phone's language. */
export const comparePlain = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);

interface Named {
  ad: string;
}
export const compareByNameTurkish = (a: Named, b: Named) => compareTurkish(a.ad, b.ad);
export const compareByNamePlain = (a: Named, b: Named) => comparePlain(a.ad, b.ad);

/** Oldest first; without a date before all others. */
export const compareDates = (a: Date | null, b: Date | null) => (a?.getTime() ?? 0) - (b?.getTime() ?? 0);

/** Oldest first, by a date that has to be worked out: once for each, not for each comparison. */
export const sortedByDate = <T>(records: readonly T[], dateOf: (one: T) => Date | null): T[] =>
  records
    .map((one) => ({ one, date: dateOf(one) }))
    .sort((a, b) => compareDates(a.date, b.date))
    .map(({ one }) => one);

/**
 * For whom to call: first whose day is nearest to today, past or to come; of two that are equally near, the earlier.
 * Who never answers stays overdue for good, and sinks.
 */
export const nearestDayFirst = <T>(
  records: readonly T[],
  dateOf: (one: T) => Date | null,
  today: Date,
): T[] =>
  records
    .map((one) => {
      const date = dateOf(one);
      return { one, date, away: Math.abs(daysBetween(date ?? today, today)) };
    })
    .sort((a, b) => a.away - b.away || compareDates(a.date, b.date))
    .map(({ one }) => one);

interface Dated {
  tarih: Date | null;
}
export const compareByDateAscending = (a: Dated, b: Dated) => compareDates(a.tarih, b.tarih);
export const compareByDateDescending = (a: Dated, b: Dated) => compareDates(b.tarih, a.tarih);

/** What several lists hold: each record once, as the last of them has it. */
export const once = <T extends { id: string }>(...lists: readonly (readonly T[])[]): T[] => [
  ...new Map(lists.flat().map((one) => [one.id, one])).values(),
];
/** `once`, the newest first. */
export const newestOnce = <T extends Dated & { id: string }>(...lists: readonly (readonly T[])[]): T[] =>
  once(...lists).sort(compareByDateDescending);

/** Groups in the order in which they first appear. */
export function groupedBy<T, Key>(all: readonly T[], keyOf: (one: T) => Key): Map<Key, T[]> {
  const groups = new Map<Key, T[]>();
  for (const one of all) {
    const group = groups.get(keyOf(one));
    if (group) group.push(one);
    else groups.set(keyOf(one), [one]);
  }
  return groups;
}
