import type { SessionState } from '#/account/SessionState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import {
  changeBack,
  movedSinceStep,
  type PlanChange,
  type PlanStep,
  planChangeWrites,
} from '#/jobs/dispatch/planSteps';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { AppointmentRecord } from '#/model/appointment';

/** Writes a step at once, on the job and its open material request, and offers the way back for a moment. */
export function takePlanStep(
  { repository, openMaterialRequests }: Pick<SessionState, 'repository' | 'openMaterialRequests'>,
  job: AppointmentRecord,
  step: PlanStep | undefined,
): void {
  if (!step) return;
  // Decided once for both ways, so that job and request never end with two technicians.
  const requestIsOpen = () => openMaterialRequests.value.some((one) => one.id === job.malzemeTalepId);
  const requestFollows = requestIsOpen();
  const write = (change: PlanChange) =>
    trackPendingWrite(
      planChangeWrites(repository, job, change, requestFollows),
      change.start ? 'İşin günü' : 'Usta ataması',
    );
  write(step.change);
  showSnackMessage(step.message, 'Geri al', async () => {
    const latest = await asItStands(
      appointmentAsOfNow(repository, job.id),
      (one) =>
        movedSinceStep(job, step.change, one) ??
        (requestFollows && !requestIsOpen() ? 'Malzemesi bu arada teslim edildi; geri alınmadı.' : null),
    );
    if (latest) write(changeBack(job, step.change));
  });
}
