import { stockCard, stockCardCostsFromMap, stockCostOf } from '#/model/stockCard';
import type { Reader } from '#cloud/functions/reader';

/** By stock card: its average cost, else its last purchase price, else 0. */
export async function readUnitCosts(
  cardIds: Iterable<string | null>,
  root: string,
  read: Reader,
): Promise<(cardId: string | null) => number> {
  const costs = new Map<string | null, number>();
  for (const id of new Set(cardIds)) {
    if (id) costs.set(id, await readUnitCost(id, root, read));
  }
  return (id) => costs.get(id) ?? 0;
}

async function readUnitCost(id: string, root: string, read: Reader): Promise<number> {
  const card = await read.record(stockCard, `${root}/stok/${id}`);
  const apart = stockCardCostsFromMap((await read.document(`${root}/stokMaliyetleri/${id}`)) ?? {});
  return stockCostOf({ ortalamaMaliyet: 0, alisFiyati: 0, ...card, ...apart });
}
