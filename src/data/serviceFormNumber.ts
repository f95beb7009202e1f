import { requestDocumentNumber } from '#/data/dataFunctions';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { saveLastNumber } from '#/data/saveLastNumber';
import type { JobRecord } from '#/model/job';

/** The last number given in this session: the business record may come back later than the next form. */
const lastGiven = new WeakMap<DataRepository, number>();

/** For accounts without a team, which count their service forms on the phone. */
export function nextServiceFormNumber(repository: DataRepository): number {
  const number = Math.max(repository.business.sonFormNo, lastGiven.get(repository) ?? 0) + 1;
  lastGiven.set(repository, number);
  saveLastNumber(repository, { sonFormNo: number });
  return number;
}

/**
 * The number on the job's service form. A cancelled job gets none, and a team's job none while the server can't
 * be asked: two phones would give the same.
 */
export async function ensureServiceFormNumber(
  repository: DataRepository,
  job: Pick<JobRecord, 'id' | 'formNo' | 'iptal'>,
): Promise<number | undefined> {
  if (job.formNo) return job.formNo;
  if (job.iptal) return undefined;
  if (repository.isBusinessAccount) {
    return requestDocumentNumber(repository, 'form', { collection: 'isler', id: job.id });
  }
  const formNo = nextServiceFormNumber(repository);
  trackPendingWrite([{ path: repository.path('isler', job.id), update: { formNo } }], 'Form numarası');
  return formNo;
}
