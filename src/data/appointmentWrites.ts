import { appointmentAsOfNow, loadAppointmentsOfCustomer } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { contractOfVisit } from '#/data/contractQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { addMonths, daysBetween } from '#/kit/text/calendar';
import { formatDayMonthTime } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import { visitIsOver } from '#/model/appointmentState';
import {
  appointmentCancelFields,
  appointmentReopenFields,
  appointmentStateFields,
  assignmentFields,
  meetingHeldFields,
  notOnTheWay,
} from '#/model/appointmentSteps';
import { latestContractVisits, openContractVisits } from '#/model/contractVisits';
import type { QuoteRecord } from '#/model/quote';
import { computeUserRights, currentActorName } from '#/model/rights';
import type { UserRecord } from '#/model/user';
import { type Fields, removed } from '#/model/writes';

/** Small steps of one visit. Nobody waits for them: what is refused is told by itself. */
const change = (repository: DataRepository, id: string, fields: Fields, label: string, refusal?: string) =>
  trackPendingWrite([{ path: repository.path('randevular', id), update: fields }], label, refusal);

/** Why a technician's change was refused: in a cellar he hears late of what the office has decided. */
export const visitWasTaken = 'iş iptal edildi, onaylandı ya da artık sende değil';

/** The meeting was held, and nobody will write a quote for it. */
export const closeMeeting = (repository: DataRepository, id: string) =>
  change(repository, id, { durum: 'tamam' }, 'İşin durumu', visitWasTaken);

/** Sold work that the office did itself: its sale says what is owed, so it only has to be checked. */
export const finishSoldWork = (repository: DataRepository, id: string) =>
  change(repository, id, { durum: 'tamam', kontrol: 'bekliyor' }, 'İşin durumu');

/**
 * Somebody sets out for a visit, or begins it. He is on his way nowhere else then: what he had set out for waits again,
 * by a write of its own, for it may have been cancelled since. Without a team a visit can be everybody's: it becomes his,
 * or a colleague would go there too.
 */
export function goToVisit(
  repository: DataRepository,
  visit: AppointmentRecord,
  state: 'yolda' | 'basladi',
  known: readonly AppointmentRecord[] = [],
): void {
  const { person, business } = repository;
  const goer = (one: AppointmentRecord) => one.atananUid ?? person.id;
  for (const one of known) {
    if (one.durum === 'yolda' && one.id !== visit.id && goer(one) === goer(visit)) {
      change(repository, one.id, notOnTheWay, 'İşin durumu', visitWasTaken);
    }
  }
  const hasColleagues = Object.values(business.ekip).some(({ durdu }) => !durdu);
  const fields = {
    ...appointmentStateFields(state, new Date()),
    ...(!visit.atananUid &&
      hasColleagues &&
      assignmentFields({ uid: person.id, name: currentActorName(person, business) })),
  };
  change(repository, visit.id, fields, 'İşin durumu', visitWasTaken);
}

/**
 * False when it wasn't cancelled: while the reason was typed, the technician may have finished, or a colleague agreed
 * on another day. Without its day, it goes whenever it is.
 */
export async function cancelAppointment(
  repository: DataRepository,
  { id, zaman }: { id: string; zaman?: Date },
  reason: string,
): Promise<boolean> {
  const isMoved = (latest: AppointmentRecord) => zaman && latest.zaman.getTime() !== zaman.getTime();
  const visit = await asItStands(
    appointmentAsOfNow(repository, id),
    (latest) =>
      visitIsOver(latest) ??
      (isMoved(latest) ? `Yeni günü ${formatDayMonthTime(latest.zaman)}; iptal edilmedi.` : null),
  );
  if (!visit) return false;
  const fields = appointmentCancelFields(reason, repository.actorName);
  change(repository, id, fields, 'Randevu iptali', 'bu arada tamamlanmış ya da iptal edilmiş');
  return true;
}

const reopenCancelledAppointment = (repository: DataRepository, id: string) =>
  change(
    repository,
    id,
    appointmentReopenFields,
    'İptalin geri alınması',
    'bu işe yeni gün verilmiş ya da randevu bu arada değişmiş',
  );

/** "Geri al" on a cancelled visit. */
export async function undoAppointmentCancel(
  repository: DataRepository,
  cancelled: AppointmentRecord,
): Promise<void> {
  const { id, teklifId } = cancelled;
  const sale = teklifId ? await quoteAsOfNow(repository, teklifId) : null;
  const isPlannedAnew = sale?.randevuId && sale.randevuId !== id;
  const other = isPlannedAnew ? await appointmentAsOfNow(repository, sale.randevuId!) : null;
  const upkeep = await contractVisitInstead(repository, cancelled);
  const visit = await asItStands(appointmentAsOfNow(repository, id), (latest) =>
    reopenRefusal(latest, sale, other ?? upkeep),
  );
  if (!visit) return;
  reopenCancelledAppointment(repository, id);
  showSnackMessage('İptal geri alındı; randevu yeniden açık.');
}

/**
 * Two open visits for one sale would send two technicians, with the material twice; after a cancelled one somebody
 * would bring what nobody has bought.
 */
function reopenRefusal(
  visit: AppointmentRecord,
  sale: QuoteRecord | null,
  other: AppointmentRecord | null,
): string | null {
  if (visit.durum !== 'iptal') return 'Bu randevu bu arada yeniden açıldı.';
  if (sale?.durum === 'iptal') return 'Bu randevunun satışı iptal edildi; iptal geri alınmadı.';
  return other && other.durum !== 'iptal'
    ? `${sale ? 'Bu satışa' : 'Bu bakım ziyaretine'} yeni gün verilmiş: ${formatDayMonthTime(other.zaman)}. İptal geri alınmadı.`
    : null;
}

/** The visit for which a contract was planned again. The next period's is another one. */
async function contractVisitInstead(
  repository: DataRepository,
  { id, musteriId, zaman }: AppointmentRecord,
): Promise<AppointmentRecord | null> {
  const contract = await contractOfVisit(repository, id);
  if (!contract) return null;
  const visits = await loadAppointmentsOfCustomer(repository, musteriId).catch(() => []);
  const open = [openContractVisits(visits), latestContractVisits(visits)].map((of) => of.get(contract.id));
  const isInstead = (one: AppointmentRecord) => {
    const [earlier, later] = one.zaman < zaman ? [one.zaman, zaman] : [zaman, one.zaman];
    return daysBetween(later, addMonths(earlier, contract.periyotAy)) < 0;
  };
  return open.find((one) => one && isInstead(one)) ?? null;
}

/** An empty note takes the old one away. */
export const saveMeetingNote = (repository: DataRepository, id: string, note: string) =>
  change(repository, id, { kesifNotu: note.trim() }, 'Keşif notu');

/** From then on the server keeps it as it stands on the customer's card. */
export const showNoteToTechnician = (repository: DataRepository, id: string, note: string) =>
  change(repository, id, { musteriNot: note }, 'Müşteri notu');

export const markMeetingHeld = (repository: DataRepository, id: string, note: string) =>
  change(repository, id, meetingHeldFields(note, new Date()), 'Görüşme');

/** Closed, the job leaves all lists of open work; "Yeniden aç" brings it back. */
export const setJobClosed = (repository: DataRepository, id: string, closed: boolean) =>
  change(repository, id, { kapanis: closed ? new Date() : removed }, 'Kapanış');

export function mayReopenCancelledAppointment(
  person: UserRecord,
  business: UserRecord,
  { durum, tur, atananUid }: Pick<AppointmentRecord, 'durum' | 'tur' | 'atananUid'>,
): boolean {
  if (durum !== 'iptal') return false;
  if (!business.isletme || computeUserRights(person, business).isOffice) return true;
  return tur === 'gorusme' && atananUid === person.id;
}
