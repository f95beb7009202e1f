import { expect, test, vi } from 'vitest';
import type { SessionState } from '#/account/SessionState';
import { trackPendingWrite } from '#/data/pendingWrites';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { appointment } from '#/model/appointment';
import { now, owner } from '#/model/samples.test.support';
import { editJobEarning } from '#/payroll/earning/editJobEarning';

const latest = vi.hoisted(() => ({ hakedis: 0, told: '' }));
vi.mock('#/data/pendingWrites', () => ({ trackPendingWrite: vi.fn() }));
vi.mock('#/data/appointmentQueries', () => ({ appointmentAsOfNow: async () => latest }));
vi.mock('#/kit/pages/pageStack', () => ({ openDialog: async () => ({ amount: 900, label: '' }) }));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({
  showSnackMessage: (text: string) => {
    latest.told = text;
  },
}));

test('what a colleague has written for the job meanwhile is told, and stays', async () => {
  const session = {
    repository: repositoryFor(owner),
    labourPrices: { value: [] },
    labourEarnings: { value: {} },
  };
  const write = () =>
    editJobEarning(session as unknown as SessionState, appointment.read('is', {}, now), undefined);
  latest.hakedis = 700;
  expect(await write()).toBe(false);
  expect(latest.told).toContain('700');
  expect(trackPendingWrite).not.toHaveBeenCalled();

  latest.hakedis = 0;
  expect(await write()).toBe(true);
  expect(trackPendingWrite).toHaveBeenCalledOnce();
});
