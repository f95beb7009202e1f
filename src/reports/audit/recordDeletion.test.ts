/*
 * Checks the sentences around a deletion from raw server answers onwards: the found row, the
 * warning, the message afterwards, the log line and the summary of a customer without a card. The
 * answers are left incomplete on purpose in several cases, so the tests also show that missing
 * fields vanish from the text.
 */
import { expect, test } from 'vitest';
import { deletionLogEntry } from '#/model/deletionLogEntry';
import { removedCustomersFromResult } from '#/model/removedCustomer';
import {
  deletedMessage,
  deletionConsequence,
  deletionLogDetail,
  deletionSearchResults,
  foundRecordDetail,
  isReasonEnough,
} from '#/reports/audit/recordDeletion';
import { removedCustomerDetail } from '#/reports/audit/removedCustomerTexts';

test('a customer is told with all that goes and all that stays', () => {
  // The string in the middle is no record and is dropped, so the second result is m2 and not an
  // empty entry.
  const [rich, bare] = deletionSearchResults({
    sonuclar: [
      { kol: 'musteriler', id: 'm1', alt: 'Kadıköy', belgeler: '2 teklif', cihaz: 3 },
      'odd',
      { kol: 'musteriler', id: 'm2' },
    ],
  });
  expect(foundRecordDetail(rich!)).toBe('Müşteri · Kadıköy · belgeleri: 2 teklif · 3 cihaz');
  expect(deletionConsequence(rich!)).toMatch(/^Müşteri kartı ve 3 cihazı silinir\. Belgeleri \(2 teklif\)/);
  // m2 has neither address, documents nor devices: missing documents are named, missing devices
  // are passed over.
  expect(foundRecordDetail(bare!)).toBe('Müşteri · belgesi yok');
  expect(deletionConsequence(bare!)).toBe('Müşteri kartı silinir.');
  expect(deletionSearchResults({})).toEqual([]);
});

test('only a written reason deletes', () => {
  // " ab " has four characters but two after trimming, one fewer than needed.
  expect([' ab ', 'abc', '   '].map(isReasonEnough)).toEqual([false, true, false]);
});

// The third column is the end of the message, as the opening sentence is the same for all
// collections. In the second row two counts give two sentences after it.
test.each([
  ['musteriler', {}, 'Müşteri silindi; kopyası silme kayıtlarında.'],
  ['musteriler', { adYazilan: 2, ekSilinen: 1 }, '2 iş kaydına müşteri adı yazıldı. 1 cihaz da silindi.'],
  ['teklifler', { ekSilinen: 1 }, 'Müşteriye giden bağlantı kapandı.'],
  ['isler', { ekSilinen: 2, stokIade: 4 }, '(randevu, depo listesi) da silindi. 4 stok kalemi stoğa döndü.'],
])('after deleting from %s with %j it says what else happened', (kol, answer, end) => {
  expect(deletedMessage(kol, answer).endsWith(end)).toBe(true);
});

test('a log entry without date and name still says why', () => {
  const read = (fields: object) => deletionLogEntry.read('a', { ...fields }, new Date(0));
  // Neither date nor name was given, and no stray dots remain in their place.
  expect(deletionLogDetail(read({ sebep: 'iki kez açılmış' }))).toBe('Sebep: iki kez açılmış');
  // An object with toDate, the way Firestore hands over a timestamp. 06:05 UTC is printed as
  // 09:05, the time in Turkey.
  const tarih = { toDate: () => new Date('2026-03-05T06:05:00Z') };
  expect(deletionLogDetail(read({ tarih, silenAd: 'Ece', sebep: 'yanlış', kalanBelge: '1 iş kaydı' }))).toBe(
    '5 Mart 2026 09:05 · Ece · Sebep: yanlış · kalan belgeler: 1 iş kaydı',
  );
});

test("a deleted customer's documents are counted by kind", () => {
  const detail = (group: object) =>
    removedCustomerDetail(removedCustomersFromResult({ gruplar: [group] }).groups[0]!);
  // "Teklif" occurs twice but not in a row, so the count has to gather across the list.
  const belgeler = ['Teklif', 'Tahsilat', 'Teklif', 'İş kaydı'].map((tur) => ({ tur }));
  // Months count from zero in Date.UTC, so 2 is March.
  expect(detail({ belgeler, tel: '0532', sonTarih: Date.UTC(2026, 2, 5) })).toBe(
    '0532 · 4 belge: 2 teklif, 1 tahsilat, 1 iş kaydı · son: 05.03.2026',
  );
  // Without documents the colon and the list of kinds are missing too.
  expect(detail({ belgeler: [] })).toBe('0 belge');
});
