import { firstValueFrom } from 'rxjs';
import { askCloseSignIn } from '#/account/team/CloseSignInDialog';
import { callTeamFunction } from '#/account/team/callTeamFunction';
import {
  customerHandOverWrites,
  handOverCandidates,
  handOverWrites,
  signInClosedText,
} from '#/account/team/handOver';
import { staffName, teamEntries } from '#/account/team/teamMembers';
import type { StaffFlow } from '#/account/team/useStaffFlow';
import { loadAppointmentsOfTechnician } from '#/data/appointmentQueries';
import { within } from '#/data/cloudFailure';
import { watchHeldCash } from '#/data/heldCash';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { isAppointmentOpen } from '#/model/appointmentState';
import { heldCash } from '#/model/cashCustody';
import type { UserRecord } from '#/model/user';

/** Somebody leaves: his sign-in is closed at once, and his open jobs go to whom the owner chooses. */
export async function closeMemberSignIn(member: UserRecord, { session, isHere }: StaffFlow): Promise<void> {
  const { repository, business } = session;
  const [jobs, heldCash] = await whileBusy(
    'Açık işlerine bakılıyor…',
    Promise.all([loadOpenJobs(repository, member.id), loadHeldCash(repository, member.id)]),
  );
  if (!isHere()) return;
  const to = await askCloseSignIn({
    name: staffName(member),
    jobs,
    heldCash,
    isTechnician: member.departmanlar.includes('usta'),
    colleagues: handOverCandidates(teamEntries(business.value), member),
    isBusinessAccount: business.value.isletme,
    now: new Date(),
  });
  if (!to) return;
  const request = { uid: member.id, kapali: true };
  if (!(await callTeamFunction('ekipCalisanDurum', request, 'Giriş kapatılıyor…'))) return;

  // He may have finished one while the owner was choosing. From now on he changes nothing any more. When the line has
  // gone since, those go that the owner was shown: nobody else would look after them.
  const handedOver = (jobs && (await loadOpenJobs(repository, member.id))) ?? jobs ?? [];
  const openRequests = session.openMaterialRequests.value;
  for (const job of handedOver) {
    trackPendingWrite(handOverWrites(repository, job, to, openRequests), 'Usta ataması');
  }
  for (const write of customerHandOverWrites(repository, business.value, handedOver, to)) {
    // Each by itself: one that was deleted since would be refused with all others.
    trackPendingWrite([write], 'Müşteri');
  }
  showSnackMessage(signInClosedText(handedOver.length, to));
}

/** Cash of the business that he still has to hand over; 0 when there is no answer. */
async function loadHeldCash(repository: DataRepository, uid: string): Promise<number> {
  if (!repository.isBusinessAccount) return 0;
  try {
    const { balances } = await within(10, firstValueFrom(watchHeldCash(repository, uid)));
    return Math.max(0, ...balances.map(heldCash));
  } catch (error) {
    console.error('Üzerindeki nakit okunamadı: ', error);
    return 0;
  }
}

/**
 * Undefined when the server doesn't answer: the phone's own copy may lack some, or hold finished ones, and what a live
 * list last said may be a moment old.
 */
const loadOpenJobs = (repository: DataRepository, uid: string) =>
  within(10, loadAppointmentsOfTechnician(repository, uid)).then(
    (jobs) => jobs.filter(isAppointmentOpen),
    (error) => {
      console.error('Açık işler okunamadı: ', error);
      return undefined;
    },
  );
