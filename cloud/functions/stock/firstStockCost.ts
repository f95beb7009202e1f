import { costSummary } from '#/model/costSummary';
import { stockCard, stockCardCostsFromMap, stockCostOf } from '#/model/stockCard';
import type { Fields } from '#/model/writes';
import { withFirstCost } from '#cloud/functions/stock/materialCosts';
import { trigger } from '#cloud/functions/trigger';

/**
 * Goods that were sold or fitted before anybody knew their price cost the first one that their card gets, whoever
 * writes it. After that nothing changes what they have cost. `guncelleme` stays: the work isn't of today.
 */
export const firstStockCost = trigger({
  name: 'ilkMaliyet',
  documents: 'users/{business}/stokMaliyetleri/{id}',
  repeats: 'anew',
  async run({ business, documentId, before, after }, read, { now }) {
    const root = `users/${business}`;
    if (!after || hasCost(before) || !hasCost(after)) return undefined;
    const card =
      (await read.record(stockCard, `${root}/stok/${documentId}`)) ?? stockCard.read(documentId, {}, now);
    // An old card holds its costs itself. And of thousands that come with a list nobody can have sold one yet.
    const { tur, an } = card.sonHareket;
    const isNew = tur === 'acilis' && an !== null && now.getTime() - an.getTime() < 60_000;
    if (stockCostOf(card) >= 1 || isNew) return undefined;

    const cost = stockCostOf({ ...card, ...stockCardCostsFromMap(after) });
    const writes = [];
    for (const collection of ['teklifMaliyetleri', 'isMaliyetleri']) {
      const incomplete = await read.records(costSummary, `${root}/${collection}`, (all) =>
        all.where('maliyetsiz', '>', 0),
      );
      for (const sum of incomplete) {
        const update = withFirstCost(sum, documentId, cost);
        if (update) writes.push({ path: `${root}/${collection}/${sum.id}`, update });
      }
    }
    return { writes };
  },
});

const hasCost = (costs: Fields = {}) => {
  const { ortalamaMaliyet = 0, alisFiyati = 0 } = stockCardCostsFromMap(costs);
  return ortalamaMaliyet >= 1 || alisFiyati >= 1;
};
