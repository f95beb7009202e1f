import type { UserRights } from '#/model/rights';

export interface ProductRoles {
  /** Accounting writes the prices: what somebody else enters waits for it. */
  pricesHidden: boolean;
  /** Prices only: what lies in the depot isn't this person's to change. */
  accountingOnly: boolean;
}

export const productRoles = ({
  accountsStock,
  managesStock,
}: Pick<UserRights, 'accountsStock' | 'managesStock'>): ProductRoles => ({
  pricesHidden: !accountsStock,
  accountingOnly: accountsStock && !managesStock,
});
