/*
 * Holds the editable lines of a sale together with the message about the last refused step. Adding
 * a product goes from picking it, through its price, to the stock check; changing a quantity goes
 * from the dialog to the same check. Lines change only when that path succeeds, and both paths
 * then clear the message. Removing a line needs no check.
 */
import { useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { loadSalePrice } from '#/data/stockQueries';
import { useLive } from '#/data/useLive';
import { withEntry, withoutEntry } from '#/kit/controls/editList';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import type { LineItem } from '#/model/lineItem';
import { mayUseStockAndSales } from '#/model/rights';
import type { StockCardRecord } from '#/model/stockCard';
import { isStockCardPending } from '#/model/stockLevel';
import { askSaleQuantity } from '#/quotes/sale/askSaleQuantity';
import {
  hasNoSalePrice,
  newSaleLine,
  reservedStockWarning,
  saleStockShortage,
  wantedQuantity,
} from '#/quotes/sale/saleStock';
import { pickStockItem } from '#/stock/pickStockItem';

/** The goods of a sale; each is held against the stock before it stands there. */
export function useSaleLines(recorded: readonly LineItem[]) {
  const { repository, activeStockCards } = useAppState();
  // Until the cards have arrived the list is empty, so cardOf finds nothing and the stock checks,
  // which pass over a missing card, raise no objection.
  const cards = useLive(activeStockCards) ?? [];
  // Decides how much the messages reveal, not whether the checks run: without this right a
  // shortage still refuses, but names no amounts.
  const seesQuantities = mayUseStockAndSales(useCurrentUser(), useBusiness());
  // The recorded lines are only the starting value; a later change of the argument doesn't replace
  // what is being edited.
  const [lines, setLines] = useState(recorded);
  const [problem, setProblem] = useState<string | null>(null);

  const cardOf = (stockId: string | null) => cards.find((card) => card.id === stockId);

  /** Whether so much may be sold; a shortage is shown, reserved goods are asked about. */
  async function mayTake(stockId: string | null, quantity: number, place?: number): Promise<boolean> {
    // Lines of the same card count together. With 5 in stock and 2 on another line, asking for 4
    // makes 6 and is refused.
    const wanted = { card: cardOf(stockId), quantity: wantedQuantity(lines, stockId, quantity, place) };
    const shortage = saleStockShortage(wanted, seesQuantities);
    if (shortage) {
      setProblem(`${shortage} Girişi olmayan ürün satılmaz.`);
      return false;
    }
    const warning = reservedStockWarning(wanted, seesQuantities);
    if (!warning) return true;
    // The user's answer is the result, so a refusal here leaves the lines as they were.
    return confirmAction({
      title: 'İşe ayrılan ürün satılsın mı?',
      text: `${warning} Satarsan o işe malzeme eksik kalır.`,
      yes: 'Yine de sat',
    });
  }

  /** On a slow line the prices arrive after the cards. Undefined when it can't be read. */
  async function withPrice(card: StockCardRecord): Promise<StockCardRecord | undefined> {
    // A pending card is passed on without loading a price, because add refuses it anyway with its
    // own reason.
    if (isStockCardPending(card) || card.satisFiyati >= 1) return card;
    try {
      const satisFiyati = await whileBusy('Fiyat okunuyor…', loadSalePrice(repository, card.id));
      return { ...card, satisFiyati };
    } catch {
      // Kept apart from a price that was read as 0: undefined leads to the connection message in
      // add, a 0 to the one about a missing price.
      return undefined;
    }
  }

  async function add() {
    const picked = await pickStockItem();
    if (!picked) return;
    const card = await withPrice(picked);
    if (!card) {
      return setProblem(
        `${picked.ad}: satış fiyatı okunamadı; internet bağlantını kontrol edip yeniden dene.`,
      );
    }
    if (hasNoSalePrice(card)) {
      const why = isStockCardPending(card) ? ' (muhasebe onayı bekliyor)' : '';
      return setProblem(`${card.ad}: satış fiyatı yazılmamış${why}; satılamaz.`);
    }
    if (!(await mayTake(card.id, 1))) return;
    setProblem(null);
    // Dialogs may have been awaited since the call began, so the line is added to the current list
    // rather than to the one from that render.
    setLines((now) => [...now, newSaleLine(card)]);
  }

  async function changeQuantity(place: number) {
    const line = lines[place]!;
    const miktar = await askSaleQuantity(line);
    // A cancelled dialog gives undefined and ends here. The place is handed on so that the line's
    // old quantity isn't counted beside the new one.
    if (!miktar || !(await mayTake(line.stokId, miktar, place))) return;
    setProblem(null);
    setLines((now) => withEntry(now, place, { ...line, miktar }));
  }

  return {
    lines,
    problem,
    setProblem,
    add,
    changeQuantity,
    remove: (place: number) => setLines((now) => withoutEntry(now, place)),
    cardOf: seesQuantities ? cardOf : () => undefined,
  };
}
