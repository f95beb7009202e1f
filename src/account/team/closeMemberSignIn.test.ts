import { afterEach, expect, test, vi } from 'vitest';
import type { SessionState } from '#/account/SessionState';
import { closeMemberSignIn } from '#/account/team/closeMemberSignIn';
import { loadAppointmentsOfTechnician } from '#/data/appointmentQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { appointment } from '#/model/appointment';
import { readUserProfile } from '#/model/user';

vi.mock('#/data/pendingWrites', () => ({ trackPendingWrite: vi.fn() }));
vi.mock('#/data/appointmentQueries', () => ({ loadAppointmentsOfTechnician: vi.fn() }));
vi.mock('#/kit/dialogs/whileBusy', () => ({ whileBusy: (_: string, work: Promise<unknown>) => work }));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({ showSnackMessage: vi.fn() }));
vi.mock('#/account/team/callTeamFunction', () => ({ callTeamFunction: async () => ({}) }));
vi.mock('#/account/team/CloseSignInDialog', () => ({
  askCloseSignIn: async () => ({ uid: 'ayse', name: 'Ayşe Kaya' }),
}));
afterEach(() => vi.clearAllMocks());

const owner = readUserProfile('b', {});
const session = {
  repository: repositoryFor(owner),
  business: { value: owner },
  openMaterialRequests: { value: [] },
} as unknown as SessionState;
const job = (id: string) => appointment.read(id, {}, new Date(0));
const noLine = () => Promise.reject(new Error('unavailable'));

test.each([
  ['as the owner saw them', () => Promise.resolve([job('1'), job('2')]), ['1', '2']],
  ['but for what was finished since', () => Promise.resolve([job('2')]), ['2']],
  ['also when the line breaks once the sign-in is closed', noLine, ['1', '2']],
])('the jobs of who leaves go to his colleague, %s', async (_, lookAgain, given) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.mocked(loadAppointmentsOfTechnician)
    .mockResolvedValueOnce([job('1'), job('2')])
    .mockImplementationOnce(lookAgain);
  await closeMemberSignIn(readUserProfile('hasan', {}), { session, isHere: () => true });
  const paths = vi.mocked(trackPendingWrite).mock.calls.map(([writes]) => writes[0]!.path);
  expect(paths).toEqual(given.map((id) => expect.stringMatching(new RegExp(`/randevular/${id}$`))));
  expect(showSnackMessage).toHaveBeenCalledWith(
    `Giriş kapatıldı; ${given.length} iş Ayşe'nin listesine geçti.`,
  );
});
