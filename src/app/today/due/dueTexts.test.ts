/*
 * Checks the wording around the day itself: today, tomorrow, later, past, and in another year.
 */
import { expect, test } from 'vitest';
import { maintenanceDueText, paymentDueDetail, warrantyStatusText } from '#/app/today/due/dueTexts';
import { device } from '#/model/device';
import { job } from '#/model/job';

/**
 * Late in the evening on purpose: 08:00 tomorrow is less than nine hours away and must still count
 * as one day.
 */
const today = new Date('2026-09-09T23:30:00+03:00');
const at = (day: string) => ({ toDate: () => new Date(`${day}T08:00:00+03:00`) });

// Six months after 9 March is 9 September, which is today; 7 May 2025 leads to November 2025 and
// so to the form with the year.
test.each([
  ['2026-03-09', 'bugün geldi'],
  ['2026-03-10', 'yarın gelecek'],
  ['2026-03-12', "12 Eylül'de gelecek"],
  ['2026-02-05', "5 Ağustos'ta geldi"],
  ['2025-05-07', '7 Kasım 2025 tarihinde geldi'],
])('half a year after the maintenance of %s', (sonBakim, text) => {
  expect(maintenanceDueText(device.read('d', { bakimAy: 6, sonBakim: at(sonBakim) }, today), today)).toBe(
    text,
  );
});

test.each([
  ['2025-09-09', 'garanti bugün bitiyor'],
  ['2025-09-06', 'garanti 6 Eylül 2026 tarihinde bitti'],
  ['2025-09-12', 'garanti bitişi 12 Eylül (3 gün kaldı)'],
])('a year of warranty on work of %s', (tarih, text) => {
  expect(warrantyStatusText(job.read('is', { garantiAy: 12, tarih: at(tarih) }, today), today)).toBe(text);
});

test('a debt says what is left, for what, and since when', () => {
  // 1500 - 250 leaves 1.250; without a payment day the last part is missing, together with its
  // dot.
  const owed = { iscilik: 1500, odenen: 250, islemler: ['Montaj'] };
  expect(paymentDueDetail(job.read('is', owed, today), today)).toBe('Kalan 1.250 ₺ · Montaj');
  expect(paymentDueDetail(job.read('is', { ...owed, odemeGunu: at('2026-09-07') }, today), today)).toBe(
    'Kalan 1.250 ₺ · Montaj · Ödeme 2 gün gecikti',
  );
});
