import type { SessionState } from '#/account/SessionState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import {
  changeBack,
  movedSinceStep,
  type PlanChange,
  type PlanStep,
  planChangeWrite,
} from '#/jobs/dispatch/planSteps';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { AppointmentRecord } from '#/model/appointment';

/** Writes a step at once, and offers the way back for a moment. */
export function takePlanStep(
  { repository, openMaterialRequests }: Pick<SessionState, 'repository' | 'openMaterialRequests'>,
  job: AppointmentRecord,
  step: PlanStep | undefined,
): void {
  if (!step) return;
  const requestIsOpen = () => openMaterialRequests.value.some((one) => one.id === job.malzemeTalepId);
  const wasOpen = requestIsOpen();
  const write = (change: PlanChange) =>
    trackPendingWrite(
      [planChangeWrite(repository, job, change)],
      change.start ? 'İşin günü' : 'Usta ataması',
    );
  write(step.change);
  showSnackMessage(step.message, 'Geri al', async () => {
    const latest = await asItStands(
      appointmentAsOfNow(repository, job.id),
      (one) =>
        movedSinceStep(job, step.change, one) ??
        (wasOpen && !requestIsOpen() ? 'Malzemesi bu arada teslim edildi; geri alınmadı.' : null),
    );
    if (latest) write(changeBack(job, step.change));
  });
}
