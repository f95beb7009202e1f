import { afterEach, expect, test, vi } from 'vitest';
import { addJob } from '#/customers/card/addJob';
import { repository } from '#/data/repositoryFor.test.support';
import { ask } from '#/kit/dialogs/ask';
import { dropAllViews, openViews } from '#/kit/pages/pageStack';
import { appointment } from '#/model/appointment';
import { contract } from '#/model/contract';
import { customer } from '#/model/customer';
import { now } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

vi.mock('#/kit/dialogs/ask');
const [byYear, byVisit, unread] = ['soz_yil_20270104', 'soz_ziyaret_20270104', 'soz_gizli_20270104'] as const;
vi.mock('#/data/contractQueries', () => ({
  contractOfVisit: async (_: unknown, id: string) =>
    id === unread
      ? null
      : contract.read('s', { ucretTuru: id === byYear ? 'donemsel' : 'ziyaret', ucret: 900 }, now),
}));
afterEach(dropAllViews);

const ece = customer.read('ece', {}, now);
const [newJob, ofVisit] = [{ customer: ece }, { appointmentId: 'r' }];

test.each<[string, Fields, string | undefined, object | undefined]>([
  ['approved without an amount', { kontrol: 'tamam', tutar: 'bekliyor' }, 'Onun tutarı', ofVisit],
  ['not yet approved', { kontrol: 'bekliyor' }, 'Onun tutarı', ofVisit],
  ['not what is meant', { kontrol: 'bekliyor' }, 'Başka iş', newJob],
  ['asked about, and the question is left', { kontrol: 'bekliyor' }, 'back', undefined],
  ['free', { kontrol: 'tamam', tutar: 'yok' }, undefined, newJob],
  ['written', { kontrol: 'bekliyor', isId: 'j' }, undefined, newJob],
  ['paid by the year', { id: byYear }, undefined, newJob],
  ['paid by the visit', { id: byVisit }, 'Onun tutarı', { appointmentId: byVisit }],
  ['by a contract that a seller can’t read', { id: unread }, undefined, newJob],
])('"İş ekle" beside a visit that is %s', async (_, { id = 'r', ...fields }, answer, opened) => {
  vi.mocked(ask).mockClear();
  vi.mocked(ask).mockImplementation(async ({ answers }) => answers[answer!]);
  await addJob(repository, { isOpen: () => true }, ece, [
    appointment.read(id as string, { durum: 'tamam', kontrol: 'bekliyor', ...fields }, now),
  ]);
  expect(openViews.get().map(({ props }) => props)).toEqual(opened ? [opened] : []);
  expect(ask).toHaveBeenCalledTimes(answer ? 1 : 0);
});

test('of several visits without an amount the latest three are asked about, until one is meant', async () => {
  const visits = [3, 9, 5, 7].map((day) => {
    const zaman = { toDate: () => new Date(2027, 0, day) };
    return appointment.read(`r${day}`, { durum: 'tamam', tutar: 'bekliyor', zaman }, now);
  });
  const opened = async (...said: string[]) => {
    dropAllViews();
    vi.mocked(ask).mockClear();
    vi.mocked(ask).mockImplementation(async ({ answers }) => answers[said.shift()!]);
    await addJob(repository, { isOpen: () => true }, ece, visits);
    return openViews.get().map(({ props }) => props);
  };
  expect(await opened('Başka iş', 'Onun tutarı')).toEqual([{ appointmentId: 'r7' }]);
  expect(await opened('Başka iş', 'Başka iş', 'Başka iş', 'Onun tutarı')).toEqual([newJob]);
  expect(ask).toHaveBeenCalledTimes(3);
  expect(await opened('Başka iş', 'back')).toEqual([]);
});
