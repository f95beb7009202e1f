import { expect, test } from 'vitest';
import { collections } from '#/model/collections';
import { testBusiness } from '#cloud/rules/testBusiness';
import type { Plain } from '#cloud/rules/testRules';

/** What each may do with a record that is somebody else's. A list without filters is open to the same readers. */
interface Row {
  record: Plain;
  reads?: string;
  creates?: string;
  /** Where a new record has to carry its writer's name. */
  creator?: string;
  changes?: string;
  deletes?: string;
  id?: string;
  /** Read one by one, never as a list. */
  single?: true;
}

const everybody = 'BmseoudapTH';
const commercial = 'BmseoaTH';
const office = 'BmeoTH';
const costs = { record: { toplam: 80 }, reads: 'BaTH' };
const formerPayment = { reads: 'BapT' };

const rows: { [collection: string]: Row } = {
  musteriler: { record: { satisciUid: 'x' }, reads: 'BmeoaTH', creates: office, changes: office },
  cihazlar: { record: { musteriId: 'c' }, reads: office, creates: 'BmseoTH', changes: office, deletes: 'BT' },
  teklifler: {
    record: { hazirlayanUid: 'x', onay: 'bekliyor', durum: 'taslak', toplam: 9, indirim: 0, odenen: 0 },
    reads: 'BmeoapTH',
    creator: 'hazirlayanUid',
    creates: 'BmseoTH',
    changes: office,
    deletes: 'BT',
  },
  teklifMaliyetleri: costs,
  musteriLinkleri: { record: { anahtar: 'k' }, reads: 'BmeoapTH', single: true },
  'iscilik/fiyatlar': { record: {}, reads: 'BmseoapTH', creates: 'Bap', changes: 'Bap', single: true },
  'iscilik/hakedis': { record: {}, reads: 'Bap', creates: 'Bap', changes: 'Bap', single: true },
  randevular: {
    record: { atananUid: 'x', satisciUid: 'x', tur: 'is', durum: 'bekliyor' },
    reads: 'BmeoaTH',
    creates: office,
    changes: office,
    deletes: 'BT',
  },
  isler: {
    record: { musteriId: 'c', odenen: 0, kalan: 5 },
    reads: 'BmeoaTH',
    creates: commercial,
    changes: office,
    deletes: 'BT',
  },
  isMaliyetleri: costs,
  kontrolListeleri: { record: {}, reads: everybody, creates: 'BmeTH', changes: 'BmeTH', deletes: 'BT' },
  atolyeKayitlari: { record: { durum: 'hazir' }, reads: 'BmeouTH', creates: 'BmeouTH', changes: 'BmeouTH' },
  stok: {
    record: { onay: 'bekliyor', miktar: 0, satisFiyati: 0 },
    reads: 'BmseodaTH',
    creates: 'BmseodaTH',
    changes: 'BmdaTH',
  },
  stokFiyatlari: { record: { satisFiyati: 5 }, reads: commercial, creates: 'BaTH', changes: 'BaTH' },
  stokMaliyetleri: { record: { alisFiyati: 5 }, reads: 'BaTH', creates: 'BaTH', changes: 'BaTH' },
  stokHareketleri: { record: { stokId: 'k' }, reads: 'BmseodaTH' },
  stokHareketMaliyetleri: costs,
  rezervasyonlar: { record: {}, reads: 'BmseodaTH' },
  sayimlar: { record: { durum: 'sayiliyor' }, reads: 'BmdaTH', creator: 'sayanUid', creates: 'BmdTH' },
  sayimMaliyetleri: costs,
  malzemeTalepleri: {
    record: { tur: 'liste', durum: 'bekliyor', ustaUid: 'x', tasiyici: '' },
    reads: 'BmeodaTH',
    creates: 'BmeodTH',
    changes: 'BmeodTH',
    deletes: office,
  },
  ekipAraclari: {
    record: { uyeler: [] },
    reads: everybody,
    creates: 'BmdT',
    changes: 'BmdT',
    deletes: 'BmdT',
  },
  aracSeviyeleri: { record: {}, reads: 'BmedT', creates: 'BmdTH', changes: 'BmdTH' },
  zimmetler: { record: {}, reads: 'BmedTH' },
  tahsilatlar: { record: { musteriId: 'c', tutar: 5 }, reads: 'BmeoaTH', creates: commercial },
  kasa: { record: { gider: true, tutar: 5 }, reads: 'BaT', creates: 'BaT' },
  kasaTanimlari: { record: { tur: 'tekrar' }, reads: 'BaT', creates: 'BaT', changes: 'BaT', deletes: 'BT' },
  nakitZimmet: { record: { kisiUid: 'x', tutar: 5 }, reads: 'BapT' },
  nakitTeslimleri: {
    record: { kisiUid: 'x', tutar: 5, durum: 'bekliyor' },
    reads: 'BapT',
    creator: 'kisiUid',
    creates: everybody,
  },
  satinAlmalar: { record: {}, reads: 'BmdaT' },
  satinAlmaFiyatlari: costs,
  alisFaturalari: { record: { faturaNo: 'F1' }, reads: 'BaT', creates: 'BaT' },
  tedarikciler: { record: {}, reads: 'BmseodaTH', creates: 'BaT', changes: 'BaT' },
  tedarikciHareketleri: { record: { tur: 'alis', tutar: 5 }, reads: 'BaT', creates: 'BaT' },
  personelHareketleri: {
    record: { kisiUid: 'x', tur: 'prim', yon: 'hak', tutar: 5, etki: 5 },
    reads: 'BapT',
    creates: 'BapT',
  },
  maaslar: { record: { maas: 5 }, reads: 'BapT', creates: 'BapT', changes: 'BapT' },
  maasOdemeleri: { record: { kisiId: 'x' }, ...formerPayment },
  ustaOdemeleri: { record: { ustaUid: 'x' }, ...formerPayment },
  primOdemeleri: { record: { satisciUid: 'x' }, ...formerPayment },
  sozlesmeler: {
    record: { musteriId: 'c' },
    reads: 'BmeoaTH',
    creates: office,
    changes: office,
    deletes: 'BT',
  },
  isletmeBelgeleri: { record: {}, reads: everybody, creates: 'BT', changes: 'BT', deletes: 'BT' },
  imzalar: { record: { png: '' }, reads: everybody, single: true },
  'gizli/sahip': { record: {}, reads: 'BT', creates: 'BT', changes: 'BT', single: true },
  'gizli/muhasebe': { record: {}, reads: 'BaT', creates: 'BT', changes: 'BT', single: true },
  'gizli/teklif': { record: {}, reads: commercial, creates: 'BT', changes: 'BT', single: true },
  'gizli/satinAlma': { record: {}, reads: 'BmdaT', creates: 'BT', changes: 'BT', single: true },
  sayaclar: { record: { son: 5 } },
  islenen: { record: {} },
  ortalamalar: { record: { tam: 5 } },
};

test('every collection has its row', () => {
  const tried = new Set(Object.keys(rows).map((name) => name.split('/')[0]));
  expect([...tried].sort()).toEqual(Object.keys(collections).sort());
});

const { cloud, who } = testBusiness();

test.each(Object.entries(rows))('%s', (name, row) => {
  const { record, creator, single, reads = '', creates = '', changes = '', deletes = '' } = row;
  const [collection, id = 'r'] = name.split('/');
  const path = (business: string, document = id) => `users/${business}/${collection}/${document}`;
  const create = (uid: string, business: string) => {
    const fields = creator ? { ...record, [creator]: uid } : record;
    return cloud.writes(uid, { [path(business, name.includes('/') ? id : 'new')]: fields });
  };
  for (const business of ['b', 'tek']) cloud.put(`users/${business}/musteriler/c`, { satisciUid: 'x' });
  const created = who(create);
  const other = (business: string) => (business === 'b' ? 'tek' : 'b');
  const createdElsewhere = who((uid, business) => create(uid, other(business)));
  for (const business of ['b', 'tek']) {
    cloud.put(path(business), record);
    cloud.put(`users/${business}/teklifler/r`, rows.teklifler!.record);
  }
  expect({
    reads: who((uid, business) => cloud.reads(uid, path(business))),
    lists: who((uid, business) => cloud.lists(uid, `users/${business}/${collection}`)),
    creates: created,
    changes: who((uid, business) => cloud.writes(uid, { [path(business)]: { not: 'Yeni not' } })),
    deletes: who((uid, business) => cloud.writes(uid, { [path(business)]: null })),
    strangers: who((uid, business) => cloud.reads(uid, path(other(business)))) + createdElsewhere,
  }).toEqual({ reads, lists: single ? '' : reads, creates, changes, deletes, strangers: '' });
});
