import { BehaviorSubject } from 'rxjs';
import { afterEach, expect, test, vi } from 'vitest';
import { customerAsOfNow } from '#/data/customerQueries';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { appointmentEditorPage } from '#/jobs/pages';
import { planSale } from '#/jobs/planWork';
import { dropAllViews, openViews } from '#/kit/pages/pageStack';
import { customer } from '#/model/customer';
import { quote } from '#/model/quote';
import { now, owner } from '#/model/samples.test.support';
import { quotePage } from '#/quotes/pages';

vi.mock('#/data/customerQueries');

afterEach(dropAllViews);

const ada = customer.read('ada', { ad: 'Ada' }, now);
const sale = quote.read('satis', { musteriId: 'ada' }, now);

test.each([
  ['the list has its customer', [ada], null, appointmentEditorPage],
  ['right after the start, when the list is still awaited', undefined, ada, appointmentEditorPage],
  ['the card is newer than the list', [], ada, appointmentEditorPage],
  ['there is no card that he may read', [], null, quotePage],
])('a sale gets its work day: %s', async (_, listed, onServer, page) => {
  vi.mocked(customerAsOfNow).mockResolvedValue(onServer);
  const customers = new BehaviorSubject(listed) as Parameters<typeof planSale>[0]['customers'];
  void planSale({ customers, repository: repositoryFor(owner) }, sale);
  await vi.waitFor(() => expect(openViews.get()).toHaveLength(1));
  expect(openViews.get()[0]!.page).toBe(page);
});
