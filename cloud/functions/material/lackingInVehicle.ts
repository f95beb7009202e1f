import { clamp } from '#/kit/text/clamp';
import { leastQuantity } from '#/model/materialLine';
import { isServiceCard } from '#/model/stockLevel';
import type { Booked } from '#cloud/functions/material/requestBookings';
import { type Cause, custodyKey, type StockBook } from '#cloud/functions/stock/StockBook';

const quantityIn = async (holder: string, item: Booked, stock: StockBook) =>
  (await stock.linesOf(holder)).get(custodyKey(item))?.miktar ?? 0;

/**
 * Nothing of a service: its cost belongs to the work, but it lies nowhere. What came into a vehicle while its card still
 * said goods leaves it, or that vehicle would never be empty again.
 */
export async function movedQuantity(one: Booked, stock: StockBook): Promise<number> {
  if (!isServiceCard((await stock.card(one.stokId))?.record)) return one.miktar;
  const there = one.yer ? Math.max(await quantityIn(one.yer, one, stock), 0) : 0;
  return clamp(one.miktar, -there, 0);
}

/** A vehicle gives back what it still has; the rest went to the depot, or into another one, before. */
export async function asFarAsThere(back: readonly Booked[], stock: StockBook): Promise<Booked[]> {
  const gone = new Map<string, number>();
  for (const one of back) {
    if (!one.yer || one.miktar > 0) continue;
    const there = Math.max(await quantityIn(one.yer, one, stock), 0);
    gone.set(custodyKey(one), Math.max(-one.miktar - there, 0));
  }
  return back.map((one) => {
    const less = gone.get(custodyKey(one)) ?? 0;
    return { ...one, miktar: one.miktar + (one.miktar > 0 ? -less : less) };
  });
}

/**
 * Material may have moved with its technician into another vehicle before he used it. What the first one lacks now
 * comes from the one that he drives.
 */
export async function fetchWhatLacks(
  used: Booked,
  findDriven: () => Promise<string>,
  stock: StockBook,
  cause: Cause,
) {
  const lacking = Math.min(-(await quantityIn(used.yer, used, stock)), -used.miktar);
  if (lacking <= leastQuantity) return;
  const driven = await findDriven();
  if (!driven || driven === used.yer) return;
  const fetched = Math.min(lacking, await quantityIn(driven, used, stock));
  if (fetched <= leastQuantity) return;
  await stock.move(used, -fetched, cause, driven);
  await stock.move(used, fetched, cause, used.yer);
}
