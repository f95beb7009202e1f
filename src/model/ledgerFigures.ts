import { sumOf } from '#/kit/text/numbers';
import type { CashMovementRecord } from '#/model/cashMovement';
import type { CollectionRecord } from '#/model/collection';

const sum = (found: readonly { tutar: number }[]) => sumOf(found, ({ tutar }) => tutar);

/** What customers paid in cash counts when staff hand it over: as an entry of its own. */
export function ledgerFigures(
  collections: readonly CollectionRecord[],
  movements: readonly CashMovementRecord[],
) {
  const valid = movements.filter(({ iptal }) => !iptal);
  const handedOver = valid.filter(({ kaynak }) => kaynak === 'nakitTeslimi');
  const collected =
    sum(collections.filter(({ iptal, zimmetUid }) => !iptal && zimmetUid === '')) + sum(handedOver);
  const typedIncome = sum(valid.filter(({ gider, kaynak }) => !gider && kaynak !== 'nakitTeslimi'));
  const expense = sum(valid.filter(({ gider }) => gider));
  return {
    collected,
    /** A part of that: cards charged on a wholesaler's terminal. */
    paidWholesalers: sum(collections.filter(({ iptal, tedarikciId }) => !iptal && tedarikciId !== '')),
    typedIncome,
    income: collected + typedIncome,
    expense,
    net: collected + typedIncome - expense,
  };
}

/** Why the desk has less than the net says. */
export const paidWholesalersText = (amount: string) =>
  `${amount} toptancının POS'una çekildi: Net'te var, kasaya girmedi; borçtan düştü.`;
