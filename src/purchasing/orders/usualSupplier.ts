import type { PurchaseRecord } from '#/model/purchase';
import type { StockCardRecord } from '#/model/stockCard';
import type { SupplierRecord } from '#/model/supplier';

/** Who was named in the request; else from whom most of its products come. */
export function usualSupplier(
  purchase: PurchaseRecord,
  suppliers: readonly SupplierRecord[],
  cards: readonly StockCardRecord[],
): SupplierRecord | undefined {
  const named = suppliers.find(({ id }) => id === purchase.tedarikciId);
  if (named) return named;
  const counts = new Map<string, number>();
  for (const { stokId } of purchase.kalemler) {
    const id = cards.find((card) => card.id === stokId)?.tedarikciId;
    if (id) counts.set(id, (counts.get(id) ?? 0) + 1);
  }
  // Of equal counts the first one stays in front.
  const [most] = [...counts].sort(([, a], [, b]) => b - a);
  return suppliers.find(({ id }) => id === most?.[0]);
}
