import { expect, test } from 'vitest';
import { arrivingGoods } from '#/model/invoiceAcceptance';

test('what nobody can count isn’t awaited, however it is called', () => {
  const names = [
    ...['VADE FARKI', 'Kur farkı', 'Montaj Hizmeti', 'Dosya masrafı', 'İŞÇİLİK ÜCRETİ', 'Kargo taşıma'],
    ...['Ambalaj bedeli', 'DEVREYE ALMA BEDELİ', 'Teknik servis bedeli'],
    ...['Vade farkı bedeli', '2026/11 vade farkı faturası', 'KUR FARKI (GIS2026000002417)', 'FİYAT FARKLARI'],
    ...['Basınç farkı şalteri', 'Kombi bedeli', 'Fark basınç sensörü', 'Montaj seti', 'Servis vanası'],
  ];
  const goods = arrivingGoods(
    names.map((ad) => ({ ad, stokId: null, miktar: 1 })),
    [],
  );
  expect(goods.map(({ ad }) => ad)).toEqual([
    'Basınç farkı şalteri',
    'Kombi bedeli',
    'Fark basınç sensörü',
    'Montaj seti',
    'Servis vanası',
  ]);
});
