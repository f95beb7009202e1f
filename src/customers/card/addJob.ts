import { contractOfVisit } from '#/data/contractQueries';
import type { DataRepository } from '#/data/repository';
import { jobFormPage } from '#/jobs/pages';
import { ask } from '#/kit/dialogs/ask';
import { pushScreen } from '#/kit/pages/pageStack';
import type { PageHandle } from '#/kit/pages/usePage';
import { formatDayMonth } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { contractIdFromVisitId } from '#/model/contract';
import type { CustomerRecord } from '#/model/customer';
import { lacksAmount } from '#/model/lacksAmount';

const mostQuestions = 3;

/** Beside a visit that still waits for its amount, the same work would be owed twice. */
export async function addJob(
  repository: DataRepository,
  page: Pick<PageHandle<void>, 'isOpen'>,
  customer: CustomerRecord,
  visits: readonly AppointmentRecord[] = [],
): Promise<void> {
  const awaiting = await Promise.all(visits.map((one) => awaitsAmount(repository, one)));
  if (!page.isOpen()) return;
  const asked = visits
    .filter((_, index) => awaiting[index])
    .sort((a, b) => b.zaman.getTime() - a.zaman.getTime())
    .slice(0, mostQuestions);
  for (const { id, zaman, aciklama } of asked) {
    const isMeant = await ask({
      title: 'Tutarı yazılmayan işi var',
      text: `${joinNonBlankWithDot([formatDayMonth(zaman), aciklama])}\nOnun tutarını mı yazacaksın?`,
      answers: { 'Başka iş': false, 'Onun tutarı': true },
    });
    if (isMeant === undefined) return;
    if (isMeant) return void pushScreen(jobFormPage, { appointmentId: id });
  }
  void pushScreen(jobFormPage, { customer });
}

/** Approved without one, or not yet approved: until then only its contract tells whether it is paid by the year. */
async function awaitsAmount(repository: DataRepository, visit: AppointmentRecord): Promise<boolean> {
  if (!lacksAmount(visit, null)) return false;
  if (visit.tutar === 'bekliyor') return true;
  if (!['bekliyor', 'eksik'].includes(visit.kontrol)) return false;
  if (!contractIdFromVisitId(visit.id)) return true;
  const contract = await contractOfVisit(repository, visit.id);
  // Sellers don't read contracts.
  return contract !== null && lacksAmount(visit, contract);
}
