import type { SessionState } from '#/account/SessionState';
import { jobFormPage } from '#/jobs/pages';
import { ask } from '#/kit/dialogs/ask';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDayMonth } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { CustomerRecord } from '#/model/customer';

/** Beside a visit that still waits for its amount, the same work would be owed twice. */
export async function addJob(
  { workWithoutAmount }: Pick<SessionState, 'workWithoutAmount'>,
  customer: CustomerRecord,
): Promise<void> {
  const visit = workWithoutAmount.value.find(({ musteriId }) => musteriId === customer.id);
  const meant = visit
    ? await ask({
        title: 'Tutarı yazılmayan işi var',
        text: `${joinNonBlankWithDot([formatDayMonth(visit.zaman), visit.aciklama])}\nOnun tutarını mı yazacaksın?`,
        answers: { 'Başka iş': { customer }, 'Onun tutarı': { appointmentId: visit.id } },
      })
    : { customer };
  if (meant) void pushScreen(jobFormPage, meant);
}
