import { expect, test } from 'vitest';
import { SharedLists } from '#/account/SharedLists';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { customer } from '#/model/customer';
import { member, now, owner } from '#/model/samples.test.support';
import { isWithColleague } from '#/quotes/withColleague';

test('a customer is with a colleague once the whole list of a seller comes without him', () => {
  const { customers } = new SharedLists();
  const isGone = (duty: string) =>
    isWithColleague({ repository: repositoryFor(member(duty), owner), customers }, { musteriId: 'ece' });
  expect(isGone('satis')).toBe(false);
  customers.next([customer.read('ali', {}, now)]);
  expect(isGone('satis')).toBe(true);
  // Who sees all customers misses one that was deleted.
  expect(isGone('ofis')).toBe(false);
  customers.next([customer.read('ece', {}, now)]);
  expect(isGone('satis')).toBe(false);
});
