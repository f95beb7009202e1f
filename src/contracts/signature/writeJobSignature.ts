import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import type { JobRecord } from '#/model/job';

type JobSignature = Pick<JobRecord, 'imza' | 'imzaAd' | 'imzaTarihi'>;

/** The customer's signature under a job and its amount. */
export function writeJobSignature(repository: DataRepository, jobId: string, signature: JobSignature): void {
  const { imza, imzaAd, imzaTarihi } = signature;
  trackPendingWrite(
    [{ path: repository.path('isler', jobId), update: { imza, imzaAd, imzaTarihi } }],
    'İmza',
  );
}
