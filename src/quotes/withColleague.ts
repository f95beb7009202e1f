import type { SessionState } from '#/account/SessionState';
import { findCustomerById } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';

export const withColleagueText = 'Müşteri başka satışçıya geçti; teklifi ofis sürdürür.';

/**
 * Offers stay with who wrote them, though he may no longer read their customer. Only his whole list tells that from a
 * customer who is still being looked for.
 */
export const isWithColleague = (
  { repository, customers }: Pick<SessionState, 'repository' | 'customers'>,
  { musteriId }: Pick<QuoteRecord, 'musteriId'>,
): boolean =>
  repository.salesScopeUid !== undefined &&
  customers.value !== undefined &&
  !findCustomerById(customers.value, musteriId);
