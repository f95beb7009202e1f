import { jobCollectionWrite } from '#/cash/payment/jobCollectionWrite';
import type { Writing } from '#/data/repository';
import { jobStockWrites } from '#/jobs/record/jobStockWrites';
import { customerActivityFields } from '#/model/customer';
import type { CustomerPayment } from '#/model/customerPayment';
import { type JobRecord, jobChanges, jobToMap, jobTotal, warrantyEndDate } from '#/model/job';
import { jobPhoto } from '#/model/jobPhoto';
import { lineItem } from '#/model/lineItem';
import { type Fields, plus, removed, type Write } from '#/model/writes';

export interface FinishedJob {
  job: JobRecord;
  /** As it is stored, when it is saved again. */
  before?: JobRecord | undefined;
  customerName: string;
  /** What the customer pays at this moment. */
  payment?: CustomerPayment | undefined;
}

/** The job and all that follows from it, in one batch: nobody sees money without the work, or the other way round. */
export function finishedJobWrites(finished: FinishedJob, writing: Writing): Write[] {
  const { job, before, customerName, payment } = finished;
  const { repository, now } = writing;
  const writes: Write[] = [
    { path: repository.path('isler', job.id), merge: jobFields(finished, writing) },
    ...(payment && payment.amount > 0 ? [jobCollectionWrite(job, payment, customerName, writing)] : []),
    ...jobStockWrites(repository, {
      jobId: job.id,
      before: before?.malzemeler ?? [],
      after: job.malzemeler,
    }),
  ];
  if (!before && job.randevuId) {
    const done = { durum: 'tamam', isId: job.id };
    writes.push({ path: repository.path('randevular', job.randevuId), update: done });
  }
  // A customer whose record was deleted lives on as a name in his jobs.
  if (repository.isOfficeMember && !job.musteriAd) {
    const seen = customerActivityFields(now, before ? undefined : job.tarih);
    writes.push({ path: repository.path('musteriler', job.musteriId), update: seen });
  }
  return writes;
}

function jobFields({ job, before, payment }: FinishedJob, { repository }: Writing): Fields {
  const taken = payment?.amount ?? 0;
  const warrantyMoved = before && warrantyEndDate(before)?.getTime() !== warrantyEndDate(job)?.getTime();
  return {
    ...(before ? jobChanges(job) : jobToMap(job)),
    // In a team not everybody may know what the material cost; the server keeps that apart.
    ...(repository.isBusinessAccount && {
      malzemeler: job.malzemeler.map((line) => lineItem.write({ ...line, birimMaliyet: 0 })),
      malzemeMaliyeti: removed,
    }),
    odenen: before ? plus(taken) : taken,
    kalan: Math.max(jobTotal(job) - (before?.odenen ?? 0) - taken, 0),
    yapan: job.yapan || repository.actorName,
    ...(warrantyMoved && { garantiHatirlatildi: false }),
    ...(!before && job.musteriAd && { musteriAd: job.musteriAd }),
    ...(!before && job.fotolar.length > 0 && { fotolar: job.fotolar.map(jobPhoto.write) }),
  };
}
