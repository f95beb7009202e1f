import { expect, test } from 'vitest';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import { costAfterNewPrice, oldPriceQuestion } from '#/stock/card/costAfterNewPrice';
import { openProductForm, productFromForm } from '#/stock/card/productForm';
import { findDuplicateCard, productProblem } from '#/stock/card/productProblem';

const card = (id: string, fields: Partial<StockCardRecord>) => ({
  ...stockCard.read(id, {}, new Date(0)),
  ...fields,
});
const form = (typed: Partial<ReturnType<typeof openProductForm>>) => ({
  ...openProductForm(undefined),
  ad: 'Vida',
  ...typed,
});
const owner = { id: 'x', pricesHidden: false, accountingOnly: false, isQuantityLocked: false, by: 'Patron' };

test.each([
  [{ ad: '  ' }, 'Ürün adını yaz.'],
  [{ inPackages: true }, '1 tüp kaç adet, yaz.'],
  [{ miktar: '17 adet' }, 'Stokta: "17 adet" okunamadı; miktarı sayıyla yaz.'],
  [{ kritik: '1,2,3' }, 'Uyarı sınırı: "1,2,3" okunamadı; miktarı sayıyla yaz.'],
  [{ miktar: '', kritik: '1.500' }, null],
  [{ miktar: 'x', kartTuru: 'hizmet' as const }, null],
  [{ kod: ' kmb-0012' }, 'Bu stok kodu başka bir kartta var: Kombi kartı.'],
  // In Turkish the small letter of I is ı.
  [{ kod: 'kit' }, null],
  [{ kod: 'kıt' }, 'Bu stok kodu başka bir kartta var: Takım.'],
])('%o isn’t saved: %s', (typed, problem) => {
  const others = [card('a', { ad: 'Kombi kartı', kod: 'KMB-0012' }), card('b', { ad: 'Takım', kod: 'KIT' })];
  expect(productProblem(form(typed), { others, needsSalePrice: false })).toBe(problem);
});

test('a price is approved once there is one', () => {
  const problemOf = (satisFiyati: string) =>
    productProblem(form({ satisFiyati }), { others: [], needsSalePrice: true });
  expect([problemOf('0'), problemOf('250')]).toEqual(['Onaylamadan önce satış fiyatını yaz.', null]);
});

test('a second card for the same thing is noticed, unless nothing was changed', () => {
  const others = [card('a', { ad: "Vida 6'lık" }), card('b', { ad: 'Dübel', barkod: '869', aktif: false })];
  const found = (typed: { ad: string; barkod: string }, opened?: StockCardRecord) => {
    const match = findDuplicateCard(typed, others, opened);
    return match && [match.byBarcode, match.card.id];
  };
  expect(found({ ad: 'vida 6 lık', barkod: '' })).toEqual([false, 'a']);
  expect(found({ ad: 'vida 6 lık', barkod: ' 869 ' })).toEqual([true, 'b']);
  expect(found({ ad: 'Vida 6 lık', barkod: '869' }, card('c', { ad: 'vida 6lık', barkod: '869' }))).toEqual([
    false,
    'a',
  ]);
  expect(found({ ad: 'Dübel', barkod: '869' }, card('c', { ad: 'DÜBEL', barkod: '869' }))).toBeNull();
});

test('the piece costs what its part of the box costs; without the box’s price its own stays', () => {
  const opened = card('x', { alisFiyati: 90, miktar: 1.23456 });
  const save = (typed: object) =>
    productFromForm({ ...openProductForm(opened), ...typed }, { ...owner, opened });
  const boxed = { inPackages: true, paketAdi: 'kutu', paketMiktari: '100' };
  expect(save({ ...boxed, paketFiyati: '1.250' })).toMatchObject({ alisFiyati: 13, paketFiyati: 1250 });
  expect(save(boxed)).toMatchObject({ alisFiyati: 90, paketFiyati: 0, paketMiktari: 100 });
  const dearer = card('x', { alisFiyati: 12, paketAdi: 'kutu', paketMiktari: 100, paketFiyati: 900 });
  const priceAfter = (typed: object) =>
    productFromForm({ ...openProductForm(dearer), ...typed }, { ...owner, opened: dearer }).alisFiyati;
  expect([priceAfter({ kategori: 'Vida' }), priceAfter({ paketFiyati: '1.000' })]).toEqual([12, 10]);
  expect(save({ alisFiyati: '' })).toMatchObject({ alisFiyati: 0, paketAdi: '', miktar: 1.23456 });
});

test.each<[string, Partial<StockCardRecord>, ReturnType<typeof costAfterNewPrice>, number?]>([
  ['a tenth of what was written', { alisFiyati: 450 }, 'unclear'],
  ['ten times as much', { alisFiyati: 45_000 }, 'unclear'],
  ['an ordinary new price', { alisFiyati: 2250 }, 'kept'],
  ['the same price', { kritik: 3 }, 'kept'],
  ['nothing lies there', { alisFiyati: 450, miktar: 0 }, 'kept'],
  ['nothing lay there', { alisFiyati: 450 }, 'kept', 0],
  ['what is there costs that already', { alisFiyati: 1200 }, 'kept'],
  ['pieces became metres, each at its part of the price', { alisFiyati: 3000, birim: 'metre' }, 'corrected'],
])('a new purchase price, and what lies there: %s', (_, typed, cost, before = 20) => {
  const opened = card('x', { alisFiyati: 4500, ortalamaMaliyet: 1200, miktar: before });
  expect(costAfterNewPrice(opened, { ...opened, miktar: 20, ...typed })).toBe(cost);
});

test('whoever corrects a slip hears that the expense in the desk stays, if he may have written it', () => {
  const opened = card('x', { alisFiyati: 4500, miktar: 20 });
  const says = (writesExpenses: boolean) =>
    oldPriceQuestion(opened, { ...opened, alisFiyati: 450 }, writesExpenses).includes('kasaya yazılan gider');
  expect([says(true), says(false)]).toEqual([true, false]);
});
