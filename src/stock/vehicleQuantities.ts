import type { StockCustodyRecord } from '#/model/stockCustody';

/** What lies in all vehicles together, by stock card. */
export function vehicleQuantitiesByCard(custody: readonly StockCustodyRecord[]): ReadonlyMap<string, number> {
  const quantities = new Map<string, number>();
  for (const { stokId, miktar } of custody.flatMap((one) => one.lines)) {
    if (stokId) quantities.set(stokId, (quantities.get(stokId) ?? 0) + miktar);
  }
  return quantities;
}
