import { jobFormPage } from '#/jobs/pages';
import { ask } from '#/kit/dialogs/ask';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDayMonth } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { contractIdFromVisitId } from '#/model/contract';
import type { CustomerRecord } from '#/model/customer';
import { lacksAmount } from '#/model/lacksAmount';

/** Beside a visit that still waits for its amount, the same work would be owed twice. */
export async function addJob(
  customer: CustomerRecord,
  visits: readonly AppointmentRecord[] = [],
): Promise<void> {
  const visit = visits.find(awaitsAmount);
  const meant = visit
    ? await ask({
        title: 'Tutarı yazılmayan işi var',
        text: `${joinNonBlankWithDot([formatDayMonth(visit.zaman), visit.aciklama])}\nOnun tutarını mı yazacaksın?`,
        answers: { 'Başka iş': { customer }, 'Onun tutarı': { appointmentId: visit.id } },
      })
    : { customer };
  if (meant) void pushScreen(jobFormPage, meant);
}

/** Approved without one, or not yet approved. What a contract pays by the year is told apart at the approval. */
const awaitsAmount = (visit: AppointmentRecord) =>
  lacksAmount(visit, null) &&
  (visit.tutar === 'bekliyor' ||
    (['bekliyor', 'eksik'].includes(visit.kontrol) && !contractIdFromVisitId(visit.id)));
