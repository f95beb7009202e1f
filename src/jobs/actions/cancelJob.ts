import { asItStands } from '#/data/asItStands';
import { jobAsOfNow } from '#/data/jobQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { cancelJobQuestion } from '#/jobs/actions/jobDeletion';
import { maintenanceWithoutJob } from '#/jobs/actions/maintenanceWithoutJob';
import { askCancellationReason } from '#/kit/dialogs/askCancellationReason';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { cancellationMarkFields } from '#/model/cancellation';
import { type JobRecord, jobIsCancelled } from '#/model/job';

/** Paid by now, say: there is money to give back. */
const changed = 'Bu kayıt bu arada değişti; iptal edilmedi. Son haline bakıp yeniden dene.';

export async function confirmJobCancel(repository: DataRepository, job: JobRecord): Promise<void> {
  const question = (one: JobRecord) => cancelJobQuestion(one, repository.rights);
  const answer = await askCancellationReason({ title: 'İş kaydı iptal edilsin mi?', text: question(job) });
  if (!answer) return;
  const isAsAsked = await asItStands(
    jobAsOfNow(repository, job.id),
    (latest) => jobIsCancelled(latest) ?? (question(latest) === question(job) ? null : changed),
  );
  if (!isAsAsked) return;
  await cancelJob(repository, job, answer.reason);
  showSnackMessage('İş kaydı iptal edildi.');
}

/** Stock and money stay as they are; only what is still owed goes. */
async function cancelJob(repository: DataRepository, job: JobRecord, reason: string): Promise<void> {
  const cancelled = { ...cancellationMarkFields(reason, repository.actorName), kalan: 0 };
  const onDevice = await maintenanceWithoutJob(repository, job);
  trackPendingWrite(
    [{ path: repository.path('isler', job.id), update: cancelled }, ...onDevice],
    'İş iptali',
  );
}
