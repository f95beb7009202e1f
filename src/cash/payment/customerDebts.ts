import { firstValueFrom } from 'rxjs';
import { within } from '#/data/cloudFailure';
import { loadJobsOfCustomer, watchJob } from '#/data/jobQueries';
import { loadQuotesOfCustomer } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { type JobRecord, jobBalanceDue } from '#/model/job';
import type { QuoteRecord } from '#/model/quote';
import { jobsNotFromAcceptedQuotes, linkedIdsOfAcceptedQuotes } from '#/model/quoteLists';

/** Jobs and debts with money due. In a team, the money of sold work is collected on its sale. */
export async function loadOpenDebts(repository: DataRepository, customerId: string): Promise<JobRecord[]> {
  const [jobs, quotes] = await Promise.all([
    loadJobsOfCustomer(repository, customerId),
    repository.isBusinessAccount ? loadQuotesOfCustomer(repository, customerId) : [],
  ]);
  const owed = jobs.filter((one) => jobBalanceDue(one) >= 1);
  return jobsNotFromAcceptedQuotes(owed, linkedIdsOfAcceptedQuotes(quotes));
}

/** Says that a colleague was quicker while the question stood open; null when the debts are as they were. */
export async function paidMeanwhile(
  repository: DataRepository,
  debts: readonly JobRecord[],
): Promise<string | null> {
  const latest = await Promise.all(
    debts.map(({ id }) => within(6, firstValueFrom(watchJob(repository, id))).catch(() => undefined)),
  );
  const isSame = latest.every((one, index) => one === undefined || one?.odenen === debts[index]!.odenen);
  if (isSame) return null;
  const left = sumOf(latest, (one) => (one ? jobBalanceDue(one) : 0));
  return `Bu arada ödeme alınmış; kalan ${formatLira(left)}. Ödeme yeniden yazılmadı.`;
}

/** The sale that a job was done for. */
export async function findSaleOfJob(
  repository: DataRepository,
  { randevuId, musteriId }: JobRecord,
): Promise<QuoteRecord | undefined> {
  if (!randevuId) return undefined;
  const quotes = await loadQuotesOfCustomer(repository, musteriId).catch(() => []);
  return quotes.find((one) => one.durum === 'kabul' && one.randevuId === randevuId);
}
