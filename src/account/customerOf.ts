import type { SessionState } from '#/account/SessionState';
import { customerAsOfNow } from '#/data/customerQueries';
import { type CustomerRecord, findCustomerById } from '#/model/customer';

/**
 * For a button's work; a page has `useCustomer`. A phone has the list only a while after the start: whoever isn't in it
 * is asked for. Null when there is no such card, or none that the person may read.
 */
export const customerOf = async (
  { customers, repository }: Pick<SessionState, 'customers' | 'repository'>,
  id: string,
): Promise<CustomerRecord | null> =>
  findCustomerById(customers.value ?? [], id) ?? (await customerAsOfNow(repository, id));
