import { expect, test, vi } from 'vitest';
import { loadOpenDebts } from '#/cash/payment/customerDebts';
import { repository } from '#/data/repositoryFor.test.support';
import { job } from '#/model/job';
import { now } from '#/model/samples.test.support';

const known = vi.hoisted(() => ({ server: async (): Promise<unknown[]> => [] }));
vi.mock('#/data/jobQueries', () => ({
  loadJobsOfCustomer: async (_repository: unknown, _customer: string, isSure: boolean) =>
    isSure ? known.server() : [],
}));

test('that a customer owes nothing is said only when the server says so', async () => {
  const debt = job.read('boru', { iscilik: 1000, kalan: 1000 }, now);
  known.server = async () => [debt];
  expect(await loadOpenDebts(repository, 'ece')).toEqual([debt]);
  known.server = async () => [];
  expect(await loadOpenDebts(repository, 'ece')).toEqual([]);
  known.server = () => Promise.reject(new Error('no connection'));
  await expect(loadOpenDebts(repository, 'ece')).rejects.toThrow();
});
