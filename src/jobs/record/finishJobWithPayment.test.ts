/*
 * Checks which devices are followed when a job is saved, by recording the changes that reach the
 * mocked `lastMaintenanceWrites`. Nothing is stored, since `trackPendingWrite` is a stub too.
 */
import { expect, test, vi } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { finishJobWithPayment } from '#/jobs/record/finishJobWithPayment';
import { lastMaintenanceWrites } from '#/jobs/record/lastMaintenanceWrites';
import { job } from '#/model/job';
import { readUserProfile } from '#/model/user';

vi.mock('#/data/pendingWrites', () => ({ trackPendingWrite: vi.fn() }));
vi.mock('#/jobs/record/lastMaintenanceWrites', () => ({ lastMaintenanceWrites: vi.fn(async () => []) }));

const owner = readUserProfile('b', {});
const repository = repositoryFor(owner);
const on = (cihazId: string | null) => job.read('i', { cihazId }, new Date(0));

// An entry of the last column is the device, whether its change has a job before, and whether it
// has one after. A move gives the new device without a before, then the old one without an after.
test.each([
  ['new, without a device', undefined, null, []],
  ['new', undefined, 'kombi', [['kombi', false, true]]],
  ['on the same device', 'kombi', 'kombi', [['kombi', true, true]]],
  [
    'moved to another device',
    'klima',
    'kombi',
    [
      ['kombi', false, true],
      ['klima', true, false],
    ],
  ],
  ['taken off its device', 'klima', null, [['klima', true, false]]],
])('the devices follow a job: %s', (_, old, device, followed) => {
  vi.mocked(lastMaintenanceWrites).mockClear();
  const before = old === undefined ? undefined : on(old);
  finishJobWithPayment(repository, { job: on(device), before, customerName: '' });
  // No await is needed: `followOnDevice` calls the mock before it first waits.
  const changes = vi.mocked(lastMaintenanceWrites).mock.calls.map(([, change]) => change);
  expect(changes.map((change) => [change.deviceId, change.before !== null, change.after !== null])).toEqual(
    followed,
  );
});
