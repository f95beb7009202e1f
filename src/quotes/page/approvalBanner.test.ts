import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { member, now } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { approvalBanner } from '#/quotes/page/approvalBanner';

const owner = user.read('patron', { isletme: true, onayEsigi: 1000, mudurIndirimSiniri: 20 }, now);
const people = { owner, manager: member('mudur'), seller: member('satis') };

const goods = (birimFiyat: number, miktar = 1) => ({
  iscilik: 0,
  malzemeler: [{ stokId: 'vana', ad: 'Vana', miktar, birim: 'adet', birimFiyat }],
});
const labour = (...kalemIds: string[]) => ({
  iscilik: 100 * kalemIds.length,
  iscilikKalemleri: kalemIds.map((kalemId) => ({ kalemId, ad: 'Montaj', adet: 1, birimFiyat: 100 })),
});

test.each<[keyof typeof people, Fields, string | undefined]>([
  ['owner', { indirim: 500 }, 'Burak Tan onay istiyor'],
  ['manager', { indirim: 500 }, 'İndirim %25, müdürün sınırının üstünde · patron onaylar'],
  ['manager', { indirim: 400 }, 'Burak Tan onay istiyor'],
  ['seller', { indirim: 500 }, 'Onay bekliyor · indirim yüksek, patron bakacak'],
  ['seller', { indirim: 400 }, 'Onay bekliyor · patron ya da müdür bakacak'],
  ['seller', goods(900), 'Onay sınırının altında · birkaç saniye içinde gönderilebilir olur'],
  [
    'seller',
    goods(899),
    'Onay bekliyor · patron ya da müdür bakacak · ürünler güncel fiyatından 1\u00a0₺ ucuz',
  ],
  ['manager', goods(800, 3), 'Burak Tan onay istiyor · ürünler güncel fiyatından 300\u00a0₺ ucuz'],
  [
    'owner',
    { ...goods(800), fiyatKdv: 'haric' },
    'Burak Tan onay istiyor · güncel fiyatının altında ürün var',
  ],
  ['owner', labour('montaj'), 'Burak Tan onay istiyor · işçilik listedeki fiyatla tutmuyor'],
  [
    'owner',
    { ...goods(800), ...labour('montaj', '') },
    'Burak Tan onay istiyor · işçilikte elle fiyat var · ürünler güncel fiyatından 100\u00a0₺ ucuz',
  ],
  ['seller', { iscilik: 900 }, 'Onay bekliyor · patron ya da müdür bakacak'],
  ['seller', { onay: '' }, 'Onaya gönderilmedi · müşteriye gitmeden önce onay gerekir'],
  ['manager', { onay: '' }, undefined],
  ['seller', { onay: 'reddedildi', onaylayan: 'Selim', onayNotu: 'Pahalı' }, 'Onaylanmadı · Selim: Pahalı'],
  ['owner', { durum: 'iptal', iptalEden: 'Selim', iptalSebep: 'Vazgeçti' }, 'İptal edildi · Selim: Vazgeçti'],
])('%s, %j', (person, fields, text) => {
  const offer = quote.read('q', { onay: 'bekliyor', iscilik: 2000, yapan: 'Burak Tan', ...fields }, now);
  const viewer = {
    person: people[person],
    business: owner,
    labourList: [{ id: 'montaj', ad: 'Montaj', birim: 'iş', fiyat: 120 }],
    stockCards: [{ id: 'vana', satisFiyati: 900 }],
  };
  expect(approvalBanner(offer, viewer)?.text).toBe(text);
});
