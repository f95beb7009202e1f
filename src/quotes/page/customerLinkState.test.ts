import { expect, test } from 'vitest';
import { customerLink } from '#/model/customerLink';
import { quote } from '#/model/quote';
import { now, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';
import { customerLinkState } from '#/quotes/page/customerLinkState';

test('a yes is told with its name, its hour and what was written beside it, as signed only when it is', () => {
  const said = (imza: string, cevapNotu: string, cevap = 'kabul') => {
    const musteriOnay = { ad: 'Can Şimşek', imza, tarih: stored('2026-12-31T22:18:00+03:00') };
    const link = customerLink.read('t', { cevap, cevapNotu }, now);
    return customerLinkState(link, quote.read('t', { durum: 'gonderildi', musteriOnay }, now)).text;
  };
  expect(said('PNG', '')).toBe('Müşteri imzaladı: Can Şimşek · 31 Aralık 22:18');
  expect(said('', "Cumartesi 10'dan sonra evdeyiz")).toBe(
    "Müşteri bağlantıdan onayladı: Can Şimşek · 31 Aralık 22:18 · Not: Cumartesi 10'dan sonra evdeyiz",
  );
  // The link as the phone knew it before it lost its connection.
  expect(said('', 'Beni akşam arayın', 'ara')).toBe(
    'Müşteri bağlantıdan onayladı: Can Şimşek · 31 Aralık 22:18',
  );
});

const callWished = (quoteFields: Fields) => {
  const said = { cevap: 'ara', cevapNotu: '80 bin olursa başlayın' };
  const link = customerLink.read('t', { ...said, cevapTarihi: stored('2026-12-31T10:00:00+03:00') }, now);
  const { tone, text } = customerLinkState(link, quote.read('t', quoteFields, now));
  return `${tone}: ${text}`;
};

test.each([
  ['gonderildi', 'ara', 'uyari: Müşteri aranmak istiyor · 31 Aralık 10:00: 80 bin olursa başlayın'],
  ['gonderildi', '', 'bilgi: Müşteri aranmak istedi · 31 Aralık 10:00: 80 bin olursa başlayın'],
  // A draft keeps no answer: only here does anybody read it.
  ['taslak', '', 'uyari: Müşteri aranmak istiyor · 31 Aralık 10:00: 80 bin olursa başlayın'],
])('who has been called back is no longer waited on: %s, "%s"', (durum, musteriCevap, expected) => {
  expect(callWished({ durum, musteriCevap })).toBe(expected);
});

test('a sale answers what its customer wished before it, not what he wishes since', () => {
  const soldAt = (sonucTarihi: string) =>
    callWished({ durum: 'kabul', musteriCevap: 'ara', sonucTarihi: stored(sonucTarihi) });
  expect(soldAt('2026-12-31T11:00:00+03:00')).toMatch(/^bilgi: Müşteri aranmak istedi/);
  expect(soldAt('2026-12-31T09:00:00+03:00')).toMatch(/^uyari: Müşteri aranmak istiyor/);
});
