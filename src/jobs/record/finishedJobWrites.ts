import { jobCollectionWrite } from '#/cash/payment/jobCollectionWrite';
import type { DataRepository, Writing } from '#/data/repository';
import { depotListOfSelfDoneWork } from '#/jobs/record/depotListOfSelfDoneWork';
import { jobStockWrites } from '#/jobs/record/jobStockWrites';
import type { AppointmentRecord } from '#/model/appointment';
import { customerActivityFields } from '#/model/customer';
import type { CustomerPayment } from '#/model/customerPayment';
import { type JobRecord, jobChanges, jobToMap, jobTotal, warrantyEndDate } from '#/model/job';
import { jobPhoto } from '#/model/jobPhoto';
import { type LineItem, lineItem } from '#/model/lineItem';
import { type Fields, plus, removed, union, type Write } from '#/model/writes';

export interface FinishedJob {
  job: JobRecord;
  /** As it is stored, when it is saved again. */
  before?: JobRecord | undefined;
  /** Ends with this job, in a team whose technicians had no part in it. */
  selfDoneVisit?: AppointmentRecord | undefined;
  customerName: string;
  /** The customer's last job so far; this one may be written late. */
  lastJob?: Date | null | undefined;
  /** What the customer pays at this moment. */
  payment?: CustomerPayment | undefined;
}

/** The job and all that follows from it, in one batch: nobody sees money without the work, or the other way round. */
export function finishedJobWrites(finished: FinishedJob, writing: Writing): Write[] {
  const { selfDoneVisit, customerName, lastJob, payment } = finished;
  const { repository, now } = writing;
  const job = withoutCosts(finished.job, repository);
  const before = finished.before && withoutCosts(finished.before, repository);
  const path = repository.path('isler', job.id);
  const writes: Write[] = [
    ...(selfDoneVisit ? depotListOfSelfDoneWork(selfDoneVisit, job.malzemeler, writing) : []),
    before
      ? { path, update: changedFields({ ...finished, job, before }, repository) }
      : { path, merge: newFields({ ...finished, job }, writing) },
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
    const isLast = !before && !job.cari && (!lastJob || job.tarih > lastJob);
    const seen = customerActivityFields(now, isLast ? job.tarih : undefined);
    writes.push({ path: repository.path('musteriler', job.musteriId), update: seen });
  }
  return writes;
}

function newFields({ job, payment }: FinishedJob, { repository }: Writing): Fields {
  const taken = payment?.amount ?? 0;
  return {
    ...jobToMap(job),
    ...noTotalCost(repository),
    odenen: taken,
    kalan: Math.max(jobTotal(job) - taken, 0),
    yapan: job.yapan || repository.actorName,
    ...(job.musteriAd && { musteriAd: job.musteriAd }),
    ...(job.fotolar.length > 0 && { fotolar: job.fotolar.map(jobPhoto.write) }),
  };
}

/** Only what was edited: a payment, or a colleague's change, may have come meanwhile. */
function changedFields(
  { job, before, payment }: FinishedJob & { before: JobRecord },
  repository: DataRepository,
): Fields {
  const taken = payment?.amount ?? 0;
  const changes = jobChanges(before, job);
  const hasNewPrice = 'ucret' in changes;
  const warrantyMoved = warrantyEndDate(before)?.getTime() !== warrantyEndDate(job)?.getTime();
  return {
    ...changes,
    ...('malzemeler' in changes && onlyAddedGoods(before, job)),
    ...(hasNewPrice && noTotalCost(repository)),
    ...(taken > 0 && { odenen: plus(taken) }),
    ...((hasNewPrice || taken > 0) && { kalan: Math.max(jobTotal(job) - before.odenen - taken, 0) }),
    ...(warrantyMoved && { garantiHatirlatildi: false }),
  };
}

/**
 * Who only adds goods writes no others: so those stay that a colleague has added meanwhile. The server would leave out
 * a line that is exactly like another: then the whole list is written, as for any other change.
 */
function onlyAddedGoods(before: JobRecord, { malzemeler }: JobRecord): Fields | undefined {
  const known = before.malzemeler.map(lineText);
  const added = malzemeler.filter((line) => !known.includes(lineText(line)));
  const withAdded = [...known, ...new Set(added.map(lineText))];
  return String(withAdded.sort()) === String(malzemeler.map(lineText).sort())
    ? { malzemeler: union(...added.map(lineItem.write)) }
    : undefined;
}

const lineText = (line: LineItem) => JSON.stringify(lineItem.write(line));

/** In a team not everybody may know what the material cost; the server keeps that apart. */
const withoutCosts = (job: JobRecord, { isBusinessAccount }: DataRepository): JobRecord =>
  isBusinessAccount
    ? { ...job, malzemeler: job.malzemeler.map((line) => ({ ...line, birimMaliyet: 0 })) }
    : job;
const noTotalCost = ({ isBusinessAccount }: DataRepository) =>
  isBusinessAccount && { malzemeMaliyeti: removed };
