import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { jobWithoutEarning } from '#/field/review/offerToWriteEarning';
import { appointment } from '#/model/appointment';
import { member, now } from '#/model/samples.test.support';
import { user } from '#/model/user';

const technicians = { hasan: { departmanlar: ['usta'] }, uye: { departmanlar: ['usta', 'muhasebe'] } };
const business = user.read('patron', { isletme: true, ekip: technicians }, now);

vi.mock('#/data/appointmentQueries', () => ({
  appointmentAsOfNow: async (_: unknown, atananUid: string) =>
    appointment.read('is', { atananUid, durum: 'tamam', kontrol: 'tamam' }, now),
}));
vi.mock('#/data/payrollQueries', () => ({ watchSalaryOf: () => of(null) }));

test('who keeps the books is asked what others have earned, not what he has', async () => {
  const repository = repositoryFor(member('usta', 'muhasebe'), business);
  const asked = await Promise.all(['hasan', 'uye'].map((uid) => jobWithoutEarning(repository, uid)));
  expect(asked.map((job) => job?.atananUid)).toEqual(['hasan', undefined]);
});
