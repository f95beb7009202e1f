import { expect, test } from 'vitest';
import { costSummary } from '#/model/costSummary';
import { quote } from '#/model/quote';
import {
  missingCostText,
  quoteMaterialCost,
  quoteMissingCostLines,
  wholeMaterialCost,
} from '#/model/quoteMaterialCost';
import { stockCard } from '#/model/stockCard';
import { user, vatChoiceOf } from '#/model/user';
import { costVatNote } from '#/model/vat';

const now = new Date(0);
const offer = (...malzemeler: object[]) => quote.read('t1', { malzemeler }, now);
const vana = { stokId: 'vana', ad: 'Vana', miktar: 2, birimFiyat: 300 };
const byHand = { ad: 'Kompresör', miktar: 1, birimFiyat: 90_000 };

test('a profit is whole once every line has a cost, by the server or by the cards', () => {
  const stockCards = [stockCard.read('vana', { miktar: 9, ortalamaMaliyet: 200 }, now)];
  const business = user.read('u', { isletme: true, fiyatKdv: 'haric' }, now);
  const known = { seesCosts: true, business, stockCards, summaries: new Map() };
  expect(wholeMaterialCost(offer(vana), known)).toBe(400);
  expect(wholeMaterialCost(offer(vana, byHand), known)).toBe(0);
  expect(missingCostText(quoteMissingCostLines(offer(vana, byHand), known))).toBe(
    '1 kalemin alış fiyatı yok; kâr olduğundan yüksek görünür.',
  );
  const ofServer = (maliyetsiz: number) => ({
    ...known,
    summaries: new Map([['t1', costSummary.read('t1', { toplam: 400, maliyetsiz }, now)]]),
  });
  expect(wholeMaterialCost(offer(vana, byHand), ofServer(1))).toBe(0);
  expect(wholeMaterialCost(offer(vana, byHand), ofServer(0))).toBe(400);
});

test.each([
  ['a team, prices with VAT', { isletme: true, fiyatKdv: 'dahil' }, undefined, 28_800, ' (KDV dahil)'],
  ['a team that has chosen nothing', { isletme: true }, undefined, 28_800, ' (KDV dahil)'],
  ['a team, + KDV', { isletme: true, fiyatKdv: 'haric' }, undefined, 24_000, ''],
  ['its offer from before it chose so', { isletme: true, fiyatKdv: 'haric' }, 'yok', 28_800, ' (KDV dahil)'],
  ['alone, prices with VAT', { fiyatKdv: 'dahil' }, undefined, 24_000, ''],
  ['alone, nothing chosen', {}, undefined, 24_000, ''],
  ['alone, + KDV', { fiyatKdv: 'haric' }, undefined, 20_000, ' (KDV hariç)'],
  ['a sales representative', { rol: 'temsilci', fiyatKdv: 'haric' }, undefined, 24_000, ''],
])('the cost of goods stands in the money of their price: %s', (_, profile, fiyatKdv, cost, note) => {
  const business = user.read('u', profile, now);
  const sold = quote.read('t', { fiyatKdv, malzemeler: [{ ad: 'Kombi', birimMaliyet: 24_000 }] }, now);
  const costs = { seesCosts: true, business, stockCards: [], summaries: new Map() };
  expect(quoteMaterialCost(sold, costs)).toBe(cost);
  expect(costVatNote(vatChoiceOf(sold, business), business)).toBe(note);
});
