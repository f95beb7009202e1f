import { map } from 'rxjs';
import { within } from '#/data/cloudFailure';
import { between, type Question, readList, readListSoon, readNow, watchList, watchOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { watchKnownList } from '#/data/watchKnownList';
import { mapRecords, showWholeList } from '#/data/watchWholeList';
import { addDays, startOfMonth } from '#/kit/text/calendar';
import { compareByDateAscending, compareByDateDescending } from '#/kit/text/order';
import { type JobRecord, job, jobBalanceDue } from '#/model/job';
import { jobCostEntry } from '#/model/jobCostEntry';

const jobs = (repository: DataRepository, question: Omit<Question, 'path'>) =>
  watchList({ path: repository.path('isler'), ...question }, job.read);

const isNotCancelled = (one: JobRecord) => one.iptal === null;

export const watchJob = (repository: DataRepository, id: string) =>
  watchOne(repository.path('isler', id), job.read);

/** What a maintenance contract has been charged, whatever its years were. */
export function watchContractFees(repository: DataRepository, contractId: string) {
  const ids = `sozucret_${contractId}_`;
  return jobs(repository, {
    filters: [
      ['__name__', '>=', `${ids}0`],
      ['__name__', '<', `${ids}:`],
    ],
  });
}

/** What all contracts were charged for their years. */
export const showContractFees = (repository: DataRepository) =>
  showWholeList(
    {
      path: repository.path('isler'),
      filters: [
        ['__name__', '>=', 'sozucret_'],
        ['__name__', '<', 'sozucret`'],
      ],
    },
    job.read,
  );

/** For what rests on it: others may have taken money for it, cancelled or changed it. */
export const jobAsOfNow = (repository: DataRepository, id: string) =>
  readNow(repository.path('isler', id), job.read);

export const watchJobsOfCustomer = (repository: DataRepository, customerId: string) =>
  jobs(repository, { filters: [['musteriId', '==', customerId]] }).pipe(
    map((found) => found.sort(compareByDateDescending)),
  );

export const watchJobsBetween = (repository: DataRepository, start: Date, end: Date) =>
  showWholeList({ path: repository.path('isler'), filters: between('tarih', start, end) }, job.read).pipe(
    mapRecords((found) => found.filter(isNotCancelled)),
  );

/** Jobs that customers still owe money for, the oldest debt first. */
export const watchReceivableJobs = (repository: DataRepository) =>
  watchKnownList(
    { path: repository.path('isler'), filters: [['kalan', '>', 0]] },
    job.read,
    repository.person.id,
  ).pipe(map((found) => found.filter((one) => jobBalanceDue(one) >= 1).sort(compareByDateAscending)));

/** Their warranty ended within the last month, or ends within the next. */
export const watchWarrantyEndingJobs = (repository: DataRepository, now = new Date()) =>
  jobs(repository, { filters: between('garantiBitis', addDays(now, -31), addDays(now, 32)) }).pipe(
    map((found) => found.filter(isNotCancelled)),
  );

/** Of 30 days at least: from the first of a month on, so that the phone knows yesterday's question again. */
export const watchCancelledJobs = (repository: DataRepository, now = new Date()) =>
  jobs(repository, { filters: [['iptalTarihi', '>=', startOfMonth(addDays(now, -30))]] });

/** `isSure` fails without a connection: the phone's copy may lack the latest. */
export function loadJobsOfCustomer(
  repository: DataRepository,
  customerId: string,
  isSure = false,
): Promise<JobRecord[]> {
  const question: Question = { path: repository.path('isler'), filters: [['musteriId', '==', customerId]] };
  return isSure ? within(12, readList(question, job.read, 'server')) : readListSoon(question, job.read);
}

export const loadJobsOfDevice = (repository: DataRepository, deviceId: string) =>
  readListSoon({ path: repository.path('isler'), filters: [['cihazId', '==', deviceId]] }, job.read);

/** Newest first. Fails without a connection, as the phone may have only some of them. */
export const loadJobsSince = (repository: DataRepository, since: Date) =>
  readList(
    { path: repository.path('isler'), filters: [['tarih', '>=', since]], order: '-tarih', limit: 500 },
    job.read,
    'server',
  );

const costsPath = (repository: DataRepository) => repository.path('isMaliyetleri');

/** What the jobs of a period cost. */
export const watchJobCostsBetween = (repository: DataRepository, start: Date, end: Date) =>
  showWholeList(
    { path: costsPath(repository), filters: between('tarih', start, end) },
    jobCostEntry.read,
  ).pipe(mapRecords((costs) => costs.filter((one) => one.isId !== '')));

/** What jobs cost, where that has changed since then. */
export const loadJobCostsSince = (repository: DataRepository, since: Date) =>
  readList(
    {
      path: costsPath(repository),
      filters: [['guncelleme', '>=', since]],
      order: '-guncelleme',
      limit: 500,
    },
    jobCostEntry.read,
    'server',
  );
