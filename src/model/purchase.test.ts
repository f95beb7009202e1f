import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import {
  firstItemsPreview,
  joinPurchasePrices,
  mergeRecentAndOpenPurchases,
  purchase,
  purchasePrices,
  purchaseRequestSubtitle,
} from '#/model/purchase';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { now } from '#/model/samples.test.support';
import { supplier, supplierChanges } from '#/model/supplier';
import { supplierBalance, supplierMovement } from '#/model/supplierMovement';
import type { Fields } from '#/model/writes';

const order = (document: Fields, id = 'p1') => purchase.read(id, document, now);

test('prices are laid over the lines they belong to', () => {
  const one = order({
    kalemler: [
      { stokId: 'a', birimFiyat: 12.9 },
      { stokId: 'b', birimFiyat: 7 },
    ],
    tutar: 5,
  });
  const prices = purchasePrices.read(
    'p1',
    {
      kalemler: [
        { stokId: 'a', birimFiyat: 20 },
        { stokId: 'x', birimFiyat: 30 },
      ],
      tutar: 90,
    },
    now,
  );
  const seen = (pricesById: Parameters<typeof joinPurchasePrices>[1]) => {
    const [found] = joinPurchasePrices([one], pricesById);
    return [...found!.kalemler.map((line) => line.birimFiyat), found!.tutar];
  };
  expect(seen(new Map([['p1', prices]]))).toEqual([20, 7, 90]);
  expect(seen(new Map())).toEqual([12, 7, 5]);
  expect(seen(null)).toEqual([0, 0, 0]);
});

test('an open order stays in the list, once, newest first', () => {
  const dated = (id: string, day: number) => order({ tarih: { toDate: () => momentAt(2026, 12, day) } }, id);
  const merged = mergeRecentAndOpenPurchases(
    [dated('b', 9), dated('a', 8)],
    [dated('a', 8), dated('old', 1)],
  );
  expect(merged.map((one) => one.id)).toEqual(['b', 'a', 'old']);
});

test('an order names itself and its first goods', () => {
  const kalemler = ['Vana', 'Boru', 'Bant', 'Kelepçe'].map((ad) => ({ ad, miktar: 2 }));
  expect(firstItemsPreview(order({ kalemler }))).toBe('Vana 2 adet, Boru 2 adet, Bant 2 adet');
  expect(purchaseRequestSubtitle(order({}))).toBe('Talep · depo');
  expect(purchaseRequestSubtitle(order({ siparisNo: 'S-1', tedarikciAd: '' }))).toBe('S-1');
});

test('a stored invoice line always carries its total', () => {
  const invoice = purchaseInvoice.read(
    'f1',
    {
      kalemler: [
        { ad: 'Bant', miktar: 3, birimFiyat: 12, tutar: 38 },
        { ad: 'Boru', miktar: 2.5, birimFiyat: 3 },
      ],
    },
    now,
  );
  expect(invoice.kalemler.map((line) => [line.tutar, line.kdvOrani])).toEqual([
    [38, 20],
    [null, 20],
  ]);
  const { kalemler } = purchaseInvoice.whole(invoice) as { kalemler: Fields[] };
  expect(kalemler.map((line) => line.tutar)).toEqual([38, 8]);
  expect(kalemler[0]).not.toHaveProperty('stokId');
});

test('only what was bought raises the debt, and nothing cancelled counts', () => {
  const movement = (document: Fields) => supplierMovement.read('h', document, now);
  expect(
    supplierBalance([
      movement({ tur: 'iade', tutar: 1000 }),
      movement({ tur: 'odeme', tutar: 300 }),
      movement({ tur: 'pos', tutar: 50 }),
      movement({ tur: 'alis', tutar: 70, iptal: true }),
    ]),
  ).toBe(650);
  const one = supplier.read('t', { ad: ' Tesisat ', vkn: '1' }, now);
  expect(supplier.whole({ ...one, vkn: '' })).toEqual({ ad: 'Tesisat', tel: '', not: '' });
  expect(supplierChanges({ ...one, adres: 'Ostim' }, { ...one, tel: ' 0532 ' })).toEqual({
    tel: '0532',
    adres: '',
  });
});
