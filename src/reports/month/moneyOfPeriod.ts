import { ledgerFigures } from '#/cash/desk/ledgerRows';
import { sumOf } from '#/kit/text/numbers';
import type { CashMovementRecord } from '#/model/cashMovement';
import type { CollectionRecord } from '#/model/collection';

/**
 * Money in and out. All that customers paid is "collected", also the cash that staff haven't handed over yet;
 * `withStaff` takes that out again, so that the net is the cash desk's.
 */
export function moneyOfPeriod(
  collections: readonly CollectionRecord[],
  movements: readonly CashMovementRecord[],
) {
  const desk = ledgerFigures(collections, movements);
  const sum = (found: readonly { tutar: number }[]) => sumOf(found, ({ tutar }) => tutar);
  const collected = sum(collections.filter(({ iptal }) => !iptal));
  // Counted as collected when the customer paid, maybe in an earlier month.
  const handedOver = sum(movements.filter(({ iptal, kaynak }) => !iptal && kaynak === 'nakitTeslimi'));
  return {
    collected,
    otherIncome: desk.typedIncome - handedOver,
    /** Below 0 when more was handed over than taken. */
    withStaff: collected - desk.collected - handedOver,
    expense: desk.expense,
    net: desk.net,
  };
}
export type MoneyOfPeriod = ReturnType<typeof moneyOfPeriod>;
