import type { UserRights } from '#/model/rights';

export interface PriceEditingRole {
  /** Accounting writes the prices: what somebody else enters waits for it. */
  pricesHidden: boolean;
  /** Prices only: what lies in the depot isn't this person's to change. */
  accountingOnly: boolean;
}

export const priceEditingRole = ({
  accountsStock,
  managesStock,
}: Pick<UserRights, 'accountsStock' | 'managesStock'>): PriceEditingRole => ({
  pricesHidden: !accountsStock,
  accountingOnly: accountsStock && !managesStock,
});
