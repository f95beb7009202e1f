import { expect, test } from 'vitest';
import { stockCard } from '#/model/stockCard';
import { readUserProfile } from '#/model/user';
import { stockNote } from '#/quotes/lines/lineItemSheetTexts';

const seller = readUserProfile('s', { rol: 'calisan', departmanlar: ['satis'] });
const team = readUserProfile('b', { isletme: true });
const representative = readUserProfile('t', { rol: 'temsilci' });

test.each([
  [team, 39_900, 39_900, 'Stoktan seçildi; fiyat stoktaki satış fiyatı. Stokta 2 adet.'],
  [team, 33_100, 39_900, 'Stoktan seçildi; güncel satış fiyatı 39.900\u00a0₺. Stokta 2 adet.'],
  [team, 33_100, 0, 'Stoktan seçildi. Stokta 2 adet.'],
  [representative, 39_900, 39_900, 'Ürün listenden; son verdiğin fiyatlar geldi.'],
  [representative, 33_100, 39_900, 'Ürün listenden; son verdiğin fiyat 39.900\u00a0₺.'],
  [representative, 33_100, 0, 'Ürün listenden.'],
])(
  '%#: what stands in the sheet is called the price of the stock only where it is',
  (business, price, satisFiyati, text) => {
    const person = business === team ? seller : business;
    const card = stockCard.read('klima', { satisFiyati, miktar: 2 }, new Date(0));
    expect(stockNote({ isQuote: true, person, business, card, price })).toBe(text);
  },
);
