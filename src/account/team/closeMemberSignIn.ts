import { filter, firstValueFrom, map, ReplaySubject } from 'rxjs';
import { askCloseSignIn } from '#/account/team/CloseSignInDialog';
import { callTeamFunction } from '#/account/team/callTeamFunction';
import { handOverCandidates, handOverWrites, signInClosedText } from '#/account/team/handOver';
import { staffName, teamEntries } from '#/account/team/teamMembers';
import type { StaffFlow } from '#/account/team/useStaffFlow';
import { watchAppointmentsOfTechnicianSince } from '#/data/appointmentQueries';
import { within } from '#/data/cloudFailure';
import { watchHeldCash } from '#/data/heldCash';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { momentAt } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { heldCash } from '#/model/cashCustody';
import type { UserRecord } from '#/model/user';

/** Somebody leaves: his sign-in is closed at once, and his open jobs go to whom the owner chooses. */
export async function closeMemberSignIn(member: UserRecord, { session, isHere }: StaffFlow): Promise<void> {
  const { repository, business } = session;
  const openJobs = followOpenJobs(repository, member.id);
  try {
    const [jobs, heldCash] = await whileBusy(
      'Açık işlerine bakılıyor…',
      Promise.all([openJobs.latest(), loadHeldCash(repository, member.id)]),
    );
    if (!isHere()) return;
    const to = await askCloseSignIn({
      name: staffName(member),
      jobs,
      heldCash,
      colleagues: handOverCandidates(teamEntries(business.value), member),
      isBusinessAccount: business.value.isletme,
      now: new Date(),
    });
    if (!to) return;
    const request = { uid: member.id, kapali: true };
    if (!(await callTeamFunction('ekipCalisanDurum', request, 'Giriş kapatılıyor…'))) return;

    // He may have finished one while the owner was choosing. From now on he changes nothing any more.
    const handedOver = (jobs && (await openJobs.latest())) ?? [];
    const openRequests = session.openMaterialRequests.value;
    for (const job of handedOver) {
      trackPendingWrite(handOverWrites(repository, job, to, openRequests), 'Usta ataması');
    }
    showSnackMessage(signInClosedText(handedOver.length, to));
  } finally {
    openJobs.stop();
  }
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

/** Only what the server has confirmed: the phone's own copy may lack some, or hold finished ones. */
function followOpenJobs(repository: DataRepository, uid: string) {
  const lists = new ReplaySubject<AppointmentRecord[]>(1);
  const subscription = watchAppointmentsOfTechnicianSince(repository, uid, momentAt(2000, 1))
    .pipe(
      filter(({ confirmed }) => confirmed),
      map(({ records }) => records.filter(isAppointmentOpen)),
    )
    .subscribe(lists);
  return {
    /** Undefined when there is no answer. */
    latest: () =>
      within(10, firstValueFrom(lists)).catch((error) => {
        console.error('Açık işler okunamadı: ', error);
        return undefined;
      }),
    stop: () => subscription.unsubscribe(),
  };
}
