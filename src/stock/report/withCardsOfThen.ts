import { first, from, map, type Observable, switchMap } from 'rxjs';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockMovementRecord } from '#/model/stockMovement';

/**
 * Movements are read once, while the cards go on changing. What comes in afterwards would otherwise stand in the
 * inventory of a day long past.
 */
export const withCardsOfThen = (
  movements: Promise<StockMovementRecord[]>,
  cards: Observable<readonly StockCardRecord[] | undefined>,
): Observable<{ moved: readonly StockMovementRecord[]; cards: readonly StockCardRecord[] }> =>
  from(movements).pipe(
    switchMap((moved) =>
      cards.pipe(
        first((known) => known !== undefined),
        map((known) => ({ moved, cards: known })),
      ),
    ),
  );
