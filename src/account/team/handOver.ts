import type { Paths } from '#/data/repository';
import { allOfCountText, genitiveOf, upperFirstUnlessName } from '#/kit/text/phrases';
import { compareTurkish } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import { isHeldMeeting, isUnderway } from '#/model/appointmentState';
import {
  type Assignee,
  assignmentFields,
  requestAssignmentFields,
  toBeginAnew,
  waitingFields,
} from '#/model/appointmentSteps';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { salesStaffByUid, type TeamMember } from '#/model/rights';
import type { UserRecord } from '#/model/user';
import type { Write } from '#/model/writes';

/** Nobody for now: the jobs wait among the unassigned ones. */
export const assignedLater: Assignee = { uid: null, name: '' };

/** Colleagues who do the same work; everybody when the member has no duties. */
export function handOverCandidates(team: readonly TeamMember[], member: UserRecord): Assignee[] {
  const own = team.find(({ uid }) => uid === member.id);
  const duties = new Set([...member.departmanlar, ...(own?.departmanlar ?? [])]);
  return team
    .filter(
      (one) =>
        one !== own && !one.durdu && (!duties.size || one.departmanlar.some((duty) => duties.has(duty))),
    )
    .map(({ uid, ad }) => ({ uid, name: ad || 'Çalışan' }))
    .sort((a, b) => compareTurkish(a.name, b.name));
}

/** "Ali Demir" gets them: "Ali'nin listesine". */
const listOf = (name: string) => `${genitiveOf(name.trim().split(/\s+/)[0]!)} listesine`;

/** Where the jobs will go, before the sign-in is closed. */
export function handOverSummaryText(jobs: readonly AppointmentRecord[], { name }: Assignee): string {
  if (!jobs.length) return '';
  const underway = jobs.find(isUnderway);
  const leadIn = underway && (underway.durum === 'yolda' ? 'Yoldaki iş' : 'Başlanmış iş');
  let subject = leadIn ?? 'İş';
  if (jobs.length > 1) {
    const all = allOfCountText(jobs.length);
    subject = leadIn ? `${leadIn} dahil ${all}` : upperFirstUnlessName(all);
  }
  return name
    ? `${subject} ${listOf(name)} geçer.`
    : `${subject} atanmamış işlere düşer; sonra birine verirsin.`;
}

/** Where they went. */
export function signInClosedText(count: number, { name }: Assignee): string {
  if (!count) return 'Giriş kapatıldı.';
  return name
    ? `Giriş kapatıldı; ${count} iş ${listOf(name)} geçti.`
    : `Giriş kapatıldı; ${count} iş atanmamış işlere düştü.`;
}

/**
 * A seller sees his own customers and nobody else's meetings: who takes a meeting over gets its customer. But for those
 * who are a third seller's by now.
 */
export function customerHandOverWrites(
  repository: Paths,
  business: UserRecord,
  jobs: readonly AppointmentRecord[],
  { uid }: Assignee,
): Write[] {
  if (!business.isletme || !uid || !salesStaffByUid(business).has(uid)) return [];
  const customers = jobs
    .filter(({ tur, satisciUid, atananUid }) => tur === 'gorusme' && ['', atananUid].includes(satisciUid))
    .flatMap(({ musteriId }) => musteriId || []);
  return [...new Set(customers)].map((id) => ({
    path: repository.path('musteriler', id),
    update: { satisciUid: uid },
  }));
}

/**
 * One job goes to somebody else, with the material that the depot still has for it. What was under way has to be
 * begun anew by him. That it waits is said of every job: what was finished meanwhile is refused then.
 */
export function handOverWrites(
  repository: Paths,
  job: AppointmentRecord,
  to: Assignee,
  openRequests: readonly MaterialRequestRecord[],
): Write[] {
  const course = job.durum === 'basladi' ? toBeginAnew : waitingFields;
  return [
    {
      path: repository.path('randevular', job.id),
      update: { ...assignmentFields(to), ...(!isHeldMeeting(job) && course) },
    },
    ...openRequests
      .filter(({ id, tur, randevuId }) => id === job.malzemeTalepId || (tur === 'ek' && randevuId === job.id))
      .map(({ id }) => ({
        path: repository.path('malzemeTalepleri', id),
        update: requestAssignmentFields(to),
      })),
  ];
}
