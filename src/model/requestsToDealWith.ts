import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isLeftByFinishedJob } from '#/model/materialRequestState';
import { staffDepartmentKeys } from '#/model/rights';
import type { StockCardRecord } from '#/model/stockCard';
import { isNothingLeft, isServiceCard } from '#/model/stockLevel';
import type { UserRecord } from '#/model/user';

/** Some teams buy everything for its job. False until the cards have been read. */
const keepsNoStock = (business: UserRecord, cards: readonly StockCardRecord[] | undefined) =>
  !staffDepartmentKeys(business).has('depo') &&
  cards?.every((card) => isServiceCard(card) || isNothingLeft(card)) === true;

/** A finished job has left only the question whether its goods came off the shelf: who has no shelf isn't asked. */
export const requestsToDealWith = (
  requests: readonly MaterialRequestRecord[],
  business: UserRecord,
  cards: readonly StockCardRecord[] | undefined,
) => (keepsNoStock(business, cards) ? requests.filter((one) => !isLeftByFinishedJob(one)) : requests);
