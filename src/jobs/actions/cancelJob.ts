import { asItStands } from '#/data/asItStands';
import { jobAsOfNow } from '#/data/jobQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { cancelJobQuestion } from '#/jobs/actions/jobDeletion';
import { maintenanceWithoutJob } from '#/jobs/actions/maintenanceWithoutJob';
import { jobStockWrites } from '#/jobs/record/jobStockWrites';
import { askCancellationReason } from '#/kit/dialogs/askCancellationReason';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { cancellationMarkFields } from '#/model/cancellation';
import { type JobRecord, jobIsCancelled } from '#/model/job';

/** Paid by now, say: there is money to give back. */
const changed = 'Bu kayıt bu arada değişti; iptal edilmedi. Son hâline bakıp yeniden dene.';

export async function confirmJobCancel(repository: DataRepository, job: JobRecord): Promise<void> {
  const question = (one: JobRecord) => cancelJobQuestion(one, repository);
  const answer = await askCancellationReason({ title: 'İş kaydı iptal edilsin mi?', text: question(job) });
  if (!answer) return;
  const latest = await asItStands(
    jobAsOfNow(repository, job.id),
    (one) => jobIsCancelled(one) ?? (question(one) === question(job) ? null : changed),
  );
  if (!latest) return;
  await cancelJob(repository, latest, answer.reason);
  showSnackMessage('İş kaydı iptal edildi.');
}

/** What is still owed goes, and what it took from the stock of who works alone comes back; money stays as it is. */
async function cancelJob(repository: DataRepository, job: JobRecord, reason: string): Promise<void> {
  const cancelled = { ...cancellationMarkFields(reason, repository.actorName), kalan: 0 };
  const onDevice = await maintenanceWithoutJob(repository, job);
  const goods = jobStockWrites(repository, { jobId: job.id, before: job.malzemeler, after: [] });
  trackPendingWrite(
    [{ path: repository.path('isler', job.id), update: cancelled }, ...goods, ...onDevice],
    'İş iptali',
    'bu arada iptal edilmiş ya da yetkin yok',
  );
}
