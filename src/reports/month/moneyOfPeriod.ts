import { sumOf } from '#/kit/text/numbers';
import type { CashMovementRecord } from '#/model/cashMovement';
import type { CollectionRecord } from '#/model/collection';
import { ledgerFigures } from '#/model/ledgerFigures';

/**
 * Money in and out. All that customers paid is "collected", also the cash that staff haven't handed over yet;
 * `withStaff` takes that out again, so that the net is the cash desk's.
 */
export function moneyOfPeriod(
  collections: readonly CollectionRecord[],
  movements: readonly CashMovementRecord[],
) {
  const desk = ledgerFigures(collections, movements);
  const collected = sumOf(
    collections.filter(({ iptal }) => !iptal),
    ({ tutar }) => tutar,
  );
  return {
    collected,
    paidWholesalers: desk.paidWholesalers,
    otherIncome: desk.typedIncome,
    /** Below 0 when more was handed over than taken, since customers paid it in an earlier month. */
    withStaff: collected - desk.collected,
    expense: desk.expense,
    net: desk.net,
  };
}
export type MoneyOfPeriod = ReturnType<typeof moneyOfPeriod>;
