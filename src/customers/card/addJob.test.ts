import { afterEach, expect, test, vi } from 'vitest';
import { SharedLists } from '#/account/SharedLists';
import { addJob } from '#/customers/card/addJob';
import { ask } from '#/kit/dialogs/ask';
import { dropAllViews, openViews } from '#/kit/pages/pageStack';
import { appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { now } from '#/model/samples.test.support';

vi.mock('#/kit/dialogs/ask');
afterEach(dropAllViews);

const ece = customer.read('ece', {}, now);

test.each([
  ['nothing of his waits for its amount', 'can', undefined, { customer: ece }],
  ['it is the work that waits', 'ece', 'Onun tutarı', { appointmentId: 'r' }],
  ['it is other work', 'ece', 'Başka iş', { customer: ece }],
  ['the question is left', 'ece', 'back', undefined],
])('a job is added on a customer’s card: %s', async (_, musteriId, answer, opened) => {
  vi.mocked(ask).mockImplementation(async ({ answers }) => answers[answer!]);
  const lists = new SharedLists();
  lists.workWithoutAmount.next([appointment.read('r', { musteriId, tutar: 'bekliyor' }, now)]);
  await addJob(lists, ece);
  expect(openViews.get().map(({ props }) => props)).toEqual(opened ? [opened] : []);
});
