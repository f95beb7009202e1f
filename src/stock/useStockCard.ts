import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import type { StockCardRecord } from '#/model/stockCard';

/** On the lists or in the archive. Null when there is no such card, undefined while they load. */
export function useStockCard(id: string | undefined): StockCardRecord | null | undefined {
  const { activeStockCards, passiveStockCards } = useAppState();
  const active = useLive(activeStockCards);
  const archived = useLive(passiveStockCards);
  const card = id && (active?.find((one) => one.id === id) ?? archived?.find((one) => one.id === id));
  return card || (active && archived ? null : undefined);
}
