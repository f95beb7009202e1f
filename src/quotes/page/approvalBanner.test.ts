import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { member, now } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { approvalBanner } from '#/quotes/page/approvalBanner';

const owner = user.read('patron', { isletme: true, onayEsigi: 1000, mudurIndirimSiniri: 20 }, now);
const people = { owner, manager: member('mudur'), seller: member('satis') };

const goods = (birimFiyat: number) => ({
  iscilik: 0,
  malzemeler: [{ stokId: 'vana', ad: 'Vana', miktar: 1, birim: 'adet', birimFiyat }],
});

test.each<[keyof typeof people, Fields, string | undefined]>([
  ['owner', { indirim: 500 }, 'Burak Tan onay istiyor'],
  ['manager', { indirim: 500 }, 'İndirim %25, müdürün sınırının üstünde · patron onaylar'],
  ['manager', { indirim: 400 }, 'Burak Tan onay istiyor'],
  ['seller', { indirim: 500 }, 'Onay bekliyor · indirim yüksek, patron bakacak'],
  ['seller', { indirim: 400 }, 'Onay bekliyor · patron ya da müdür bakacak'],
  ['seller', goods(900), 'Onay sınırının altında · birkaç saniye içinde gönderilebilir olur'],
  ['seller', goods(899), 'Onay bekliyor · patron ya da müdür bakacak · güncel fiyatının altında ürün var'],
  ['manager', goods(899), 'Burak Tan onay istiyor · güncel fiyatının altında ürün var'],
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
    labourList: [],
    stockCards: [{ id: 'vana', satisFiyati: 900 }],
  };
  expect(approvalBanner(offer, viewer)?.text).toBe(text);
});
