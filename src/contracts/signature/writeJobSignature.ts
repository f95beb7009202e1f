import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { formatLira } from '#/kit/text/money';
import { type JobRecord, jobIsCancelled, jobTotal } from '#/model/job';

type JobSignature = Pick<JobRecord, 'imza' | 'imzaAd' | 'imzaTarihi'>;

/** The customer's signature under a job and its amount: with another one by now, the server refuses it. */
export function writeJobSignature(repository: DataRepository, job: JobRecord, signature: JobSignature): void {
  const { imza, imzaAd, imzaTarihi } = signature;
  const update = { imza, imzaAd, imzaTarihi, ucret: jobTotal(job) };
  trackPendingWrite(
    [{ path: repository.path('isler', job.id), update }],
    'İmza',
    'iş bu arada değişmiş, iptal edilmiş ya da imzalanmış',
  );
}

/** Why the customer must look again before he signs. */
export function jobSignatureRefusal(latest: JobRecord, shown: JobRecord): string | null {
  if (latest.iptal) return jobIsCancelled(latest);
  if (latest.imza) return 'Müşteri bu işi bu arada imzalamış.';
  return jobTotal(latest) === jobTotal(shown)
    ? null
    : `Tutar bu arada değişti: ${formatLira(jobTotal(latest))}. Müşteri yeni tutarı görüp imzalasın.`;
}
