import { type StockCardRecord, stockCardCostsFromMap } from '#/model/stockCard';
import type { Reader } from '#cloud/functions/reader';

/** What was paid last for a card; 0 when nobody knows. Older cards hold it themselves. */
export async function readLastPrice(card: StockCardRecord, root: string, read: Reader): Promise<number> {
  const apart = stockCardCostsFromMap((await read.document(`${root}/stokMaliyetleri/${card.id}`)) ?? {});
  return Math.max(apart.alisFiyati ?? card.alisFiyati, 0);
}
