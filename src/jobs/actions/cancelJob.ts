import { askCancellationReason } from '#/cash/askCancellationReason';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { maintenanceWithoutJob } from '#/jobs/actions/maintenanceWithoutJob';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { cancellationMarkFields } from '#/model/cancellation';
import { type JobRecord, jobWorkSummary } from '#/model/job';

export async function confirmJobCancel(repository: DataRepository, job: JobRecord): Promise<void> {
  const answer = await askCancellationReason({
    title: 'İş kaydı iptal edilsin mi?',
    text: cancelJobQuestion(job),
  });
  if (!answer) return;
  await cancelJob(repository, job, answer.reason);
  showSnackMessage('İş kaydı iptal edildi.');
}

export function cancelJobQuestion(job: JobRecord): string {
  const form = job.formNo === null ? '' : `, form no ${job.formNo}`;
  const paid = `Alınan ${formatLira(job.odenen)} kasada kalır; müşteriye geri verirsen sonra "Parayı iade et" de. `;
  return `${jobWorkSummary(job)}, ${formatDateLong(job.tarih)}${form}. ${job.odenen >= 1 ? paid : ''}Stok değişmez.`;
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
