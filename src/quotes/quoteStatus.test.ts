import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { hasPriceRunOut, prolongedQuote, quote, quoteValidUntil } from '#/model/quote';
import { now, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';
import { knownBeforeAsking, quoteStatusBadge } from '#/quotes/quoteStatus';

const approval = { ad: 'Ece Öz', tarih: stored('2026-12-29T09:00:00Z') };
const past = stored('2026-12-01T09:00:00Z');
const line = { ad: 'Klima', miktar: 1, birimFiyat: 1000 };

const cases: [what: string, fields: Fields, badge: string][] = [
  ['nobody has looked', {}, 'bilgi Taslak'],
  ['waits for the approver', { onay: 'bekliyor' }, 'uyari Onay bekliyor'],
  ['sent back', { onay: 'reddedildi' }, 'sonuk Onaylanmadı'],
  ['approved', { onay: 'onaylandi' }, 'tamam Onaylandı · gönderilmedi'],
  ['small enough', { onay: 'sinirAlti' }, 'tamam Gönderilebilir'],
  ['counter sale, approved', { onay: 'sinirAlti', tur: 'perakende' }, 'uyari Ödeme bekliyor'],
  [
    'signed by link, however late',
    { durum: 'gonderildi', tarih: past, musteriOnay: approval },
    'tamam Müşteri onayladı',
  ],
  [
    'wants no offer, which is worth knowing however old it is',
    { durum: 'gonderildi', tarih: past, gecerlilikGun: 7, musteriCevap: 'ret' },
    'sonuk Müşteri istemiyor',
  ],
  ['wants a call', { durum: 'gonderildi', kararTarihi: past, musteriCevap: 'ara' }, 'uyari Aranmak istiyor'],
  [
    '… about an old price',
    { durum: 'gonderildi', tarih: past, gecerlilikGun: 7, musteriCevap: 'ara' },
    'uyari Aranmak istiyor · süresi geçti',
  ],
  ['answered, and closed since', { durum: 'ret', musteriCevap: 'ara' }, 'sonuk Reddedildi'],
  ['the day to ask has come', { durum: 'gonderildi', kararTarihi: past }, 'uyari Dönüş bekliyor'],
  ['too old', { durum: 'gonderildi', tarih: past, gecerlilikGun: 7 }, 'uyari Süresi geçti'],
  [
    'too old, though it is to be asked about',
    { durum: 'gonderildi', tarih: past, gecerlilikGun: 7, kararTarihi: past },
    'uyari Süresi geçti',
  ],
  ['sold, partly paid', { durum: 'kabul', malzemeler: [line], odenen: 400 }, 'uyari Kalan 600\u00a0₺'],
  ['sold and paid', { durum: 'kabul', malzemeler: [line], odenen: 1000 }, 'tamam Kabul edildi'],
  ['replaced', { durum: 'revize', onay: 'onaylandi' }, 'sonuk Revize edildi'],
];

test.each(cases)('%s', (_, fields, badge) => {
  const { tone, text } = quoteStatusBadge(
    quote.read('q', { tarih: stored('2026-12-29T09:00:00Z'), ...fields }, now),
    now,
    true,
  );
  expect(`${tone} ${text}`).toBe(badge);
});

test('a price holds until the end of its last day, and anew for as many days as the offer was given', () => {
  const sent = quote.read('q', { durum: 'gonderildi', tarih: past, gecerlilikGun: 7 }, now);
  expect(hasPriceRunOut(sent, momentAt(2026, 12, 8, 23, 59))).toBe(false);
  expect(hasPriceRunOut(sent, momentAt(2026, 12, 9))).toBe(true);
  const once = prolongedQuote(sent, momentAt(2026, 12, 10));
  expect(quoteValidUntil(once)).toEqual(momentAt(2026, 12, 17, 12));
  // 16 days aren't its own.
  expect(quoteValidUntil(prolongedQuote(once, momentAt(2026, 12, 20)))).toEqual(momentAt(2027, 1, 4, 12));
});

test('the price of a refused offer runs out too: sent once more, it has to hold anew', () => {
  const refused = quote.read('q', { durum: 'ret', tarih: past, gecerlilikGun: 7 }, now);
  expect(hasPriceRunOut(refused, now)).toBe(true);
  expect(quoteStatusBadge(refused, now, true).text).toBe('Reddedildi');
});

test('what is still owed is said only where the money is collected on the quote', () => {
  const sold = quote.read('q', { durum: 'kabul', malzemeler: [line] }, now);
  expect(quoteStatusBadge(sold, now, false).text).toBe('Kabul edildi');
});

test.each([
  [{}, ''],
  [{ soruldu: stored('2026-12-29T11:00:00+03:00') }, 'Dün 11:00 soruldu'],
  [{ soruldu: stored('2026-12-30T09:30:00+03:00') }, 'Bugün 09:30 soruldu'],
  [{ soruldu: stored('2026-12-29T11:00:00+03:00'), musteriCevap: 'ara' }, 'Aranmak istiyor'],
  [{ gecerlilikGun: 1 }, 'Süresi geçti'],
  [{ gecerlilikGun: 1, soruldu: stored('2026-12-30T09:30:00+03:00') }, 'Süresi geçti · Bugün 09:30 soruldu'],
])('before somebody asks a late customer: %j', (fields, known) => {
  const late = { durum: 'gonderildi', kararTarihi: past, tarih: stored('2026-12-26T09:00:00Z'), ...fields };
  expect(knownBeforeAsking(quote.read('q', late, now), now)).toBe(known);
});
