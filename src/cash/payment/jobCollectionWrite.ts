import type { Writing } from '#/data/repository';
import { collectionToMap } from '#/model/collection';
import { type CustomerPayment, paidFields } from '#/model/customerPayment';
import type { JobRecord } from '#/model/job';
import type { Write } from '#/model/writes';

/** Money that a customer paid for a job, as the cash desk gets it. */
export function jobCollectionWrite(
  job: Pick<JobRecord, 'id' | 'musteriId'>,
  payment: CustomerPayment,
  customerName: string,
  { repository, newId, now }: Writing,
): Write {
  const taken = {
    isId: job.id,
    teklifId: '',
    zimmetUid: '',
    musteriId: job.musteriId,
    musteriAd: customerName,
    ...paidFields(payment, now),
  };
  return { path: repository.path('tahsilatlar', newId()), set: collectionToMap(taken, repository.actorName) };
}
