/*
 * Checks how the activity log picks entries, groups them by day and words an empty result. The
 * cases start from an entry read out of an empty map and set just the fields they are about, with
 * a fixed present moment so that "Bugün" stays the same day.
 */
import { expect, test } from 'vitest';
import { type ActivityLogEntry, activityLogEntry } from '#/model/activityLogEntry';
import { isAboutCustomer, matchesFilters, nothingFoundText, rowsByDay } from '#/reports/audit/activityLog';

/**
 * Noon on 30 December in Turkey, three hours ahead of UTC.
 */
const now = new Date('2026-12-30T09:00:00Z');
const entry = (fields: Partial<ActivityLogEntry>): ActivityLogEntry => ({
  ...activityLogEntry.read('e', {}, now),
  ...fields,
});

test('an entry belongs to a customer by his id, and by his name only without one', () => {
  const customer = { id: 'm1', name: 'Işıl Kaya' };
  expect(isAboutCustomer(entry({ musteriId: 'm1' }), customer)).toBe(true);
  // The name fits, but a different id settles it.
  expect(isAboutCustomer(entry({ musteriId: 'm2', musteriAd: 'Işıl Kaya' }), customer)).toBe(false);
  expect(isAboutCustomer(entry({ musteriAd: 'IŞIL KAYA ' }), customer)).toBe(true);
  // Entry and customer both lack a name here; two blanks must not count as the same person.
  expect(isAboutCustomer(entry({}), { id: 'm1', name: ' ' })).toBe(false);
});

test('text, customer and person are searched, and the kind has to be the chosen one', () => {
  const payment = entry({ tur: 'odeme', yazi: '500 ₺ ödeme', musteriAd: 'Şükrü', yapanAd: 'Ali' });
  // The typed words lie in two fields, customer and person, and match because these are joined
  // with a space.
  expect(matchesFilters(payment, '', ' sukru ALİ')).toBe(true);
  expect(matchesFilters(payment, 'odeme', '')).toBe(true);
  expect(matchesFilters(payment, 'stok', '')).toBe(false);
  // The words of the kinds are labels, not part of what happened.
  expect(matchesFilters(entry({ tur: 'toptanci' }), '', 'toptancı')).toBe(false);
});

test('each day has one heading, by the calendar of Turkey', () => {
  const at = (time: string) => entry({ id: time, tarih: new Date(time) });
  // In Turkey 21:30 UTC is already 00:30 on the 30th, so the second entry shares the first one's
  // heading; 20:30 UTC is 23:30 on the 29th and opens a new day.
  const rows = rowsByDay([at('2026-12-30T08:00Z'), at('2026-12-29T21:30Z'), at('2026-12-29T20:30Z')], now);
  expect(rows.map(({ heading }) => heading)).toEqual([
    'Bugün · 30 Aralık Çarşamba',
    undefined,
    '29 Aralık Salı',
  ]);
});

test('an empty list says whether older entries may hold more', () => {
  const nothing = { loaded: 1200, ofCustomer: 0, hasOlder: true, isOneCustomer: true };
  expect(nothingFoundText(nothing)).toMatch(/^Son 1\.200 işlemde bu müşteriye ait kayıt yok\./);
  expect(nothingFoundText({ ...nothing, hasOlder: false })).toMatch(/^Bu müşteriyle ilgili/);
  // hasOlder is still true here, but the customer's three entries take precedence.
  expect(nothingFoundText({ ...nothing, ofCustomer: 3 })).toBe('Bu süzgece uyan işlem yok.');
});
