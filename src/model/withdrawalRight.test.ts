import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { noticeWhileReturnable, withdrawalDeadline, withdrawalRightNotice } from '#/model/withdrawalRight';

const sale = (isyeriDisi: boolean, teslimTarihi: Date | null = null) => ({ isyeriDisi, teslimTarihi });

test.each([
  { what: 'into the next month', one: sale(true, momentAt(2027, 1, 20, 16)), last: momentAt(2027, 2, 3) },
  { what: 'into the next year', one: sale(true, momentAt(2026, 12, 20, 23, 59)), last: momentAt(2027, 1, 3) },
  { what: 'sold in the shop', one: sale(false, momentAt(2027, 1, 20)), last: null },
  { what: 'not delivered yet', one: sale(true), last: null },
])('14 days after the delivery: $what', ({ one, last }) => {
  expect(withdrawalDeadline(one)).toEqual(last);
});

test('the seller is told until when he may take no payment', () => {
  expect(withdrawalRightNotice(sale(true), momentAt(2027, 1, 20))).toBe(
    'Evde satış: müşterinin 14 gün cayma hakkı var. Cayma süresi 3 Şubat 2027 akşamı bitiyor; o güne kadar ödeme alınamaz (alınırsa iade edilir).',
  );
  expect(withdrawalRightNotice(sale(true))).toBe(
    'Evde satış: müşterinin 14 gün cayma hakkı var. Süre malın teslim alındığı gün başlar; bitmeden ödeme alınamaz (alınırsa iade edilir).',
  );
});

test('whoever takes or asks for money is told through the evening of the last day', () => {
  const noticeOn = (day: Date, durum: 'kabul' | 'gonderildi' = 'kabul', isyeriDisi = true) =>
    noticeWhileReturnable({ ...sale(isyeriDisi, momentAt(2027, 1, 20, 16)), durum }, day);
  expect(noticeOn(momentAt(2027, 2, 3, 23))).toMatch('Cayma süresi 3 Şubat 2027');
  expect(noticeOn(momentAt(2027, 2, 4))).toBeUndefined();
  expect(noticeOn(momentAt(2027, 1, 21), 'gonderildi')).toBeUndefined();
  expect(noticeOn(momentAt(2027, 1, 21), 'kabul', false)).toBeUndefined();
});
