import { type offeredCostOf, stockCard, stockCardCostsFromMap, stockCostOf } from '#/model/stockCard';
import type { Reader } from '#cloud/functions/reader';

/** By stock card; 0 where nobody knows. What is only offered may cost something else (`offeredCostOf`). */
export async function readUnitCosts(
  cardIds: Iterable<string | null>,
  root: string,
  read: Reader,
  costOf: typeof offeredCostOf = stockCostOf,
): Promise<(cardId: string | null) => number> {
  const costs = new Map<string | null, number>();
  for (const id of new Set(cardIds)) {
    if (id) costs.set(id, costOf(await readCostCard(id, root, read)));
  }
  return (id) => costs.get(id) ?? 0;
}

async function readCostCard(id: string, root: string, read: Reader) {
  const card = await read.record(stockCard, `${root}/stok/${id}`);
  const apart = stockCardCostsFromMap((await read.document(`${root}/stokMaliyetleri/${id}`)) ?? {});
  return { ...(card ?? stockCard.read(id, {}, new Date(0))), ...apart };
}
