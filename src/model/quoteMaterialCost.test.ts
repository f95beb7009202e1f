import { expect, test } from 'vitest';
import { costSummary } from '#/model/costSummary';
import { quote } from '#/model/quote';
import { missingCostText, quoteMissingCostLines, wholeMaterialCost } from '#/model/quoteMaterialCost';

const now = new Date(0);
const offer = (...malzemeler: object[]) => quote.read('t1', { malzemeler }, now);
const vana = { stokId: 'vana', ad: 'Vana', miktar: 2, birimFiyat: 300 };
const byHand = { ad: 'Kompresör', miktar: 1, birimFiyat: 90_000 };

test('a profit is whole once every line has a cost, by the server or by the cards', () => {
  const stockCards = [{ id: 'vana', ortalamaMaliyet: 200, alisFiyati: 0 }];
  const known = { seesCosts: true, isBusinessAccount: true, stockCards, summaries: new Map() };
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
