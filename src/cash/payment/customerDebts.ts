import { changedDebts } from '#/cash/payment/changedDebts';
import { asItStands } from '#/data/asItStands';
import { jobAsOfNow, loadJobsOfCustomer } from '#/data/jobQueries';
import { loadQuotesOfCustomer } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { type JobRecord, jobBalanceDue } from '#/model/job';
import { isSaleOfVisit, type QuoteRecord } from '#/model/quote';
import { jobsNotFromAcceptedQuotes, linkedIdsOfAcceptedQuotes } from '#/model/quoteLists';
import { noticeWhileReturnable } from '#/model/withdrawalRight';

/** Jobs and debts with money due. In a team, the money of sold work is collected on its sale. */
export async function loadOpenDebts(
  repository: DataRepository,
  customerId: string,
  isSure = false,
): Promise<JobRecord[]> {
  const [jobs, quotes] = await Promise.all([
    loadJobsOfCustomer(repository, customerId, isSure),
    repository.isBusinessAccount ? loadQuotesOfCustomer(repository, customerId) : [],
  ]);
  const owed = jobs.filter((one) => jobBalanceDue(one) >= 1);
  const debts = jobsNotFromAcceptedQuotes(owed, linkedIdsOfAcceptedQuotes(quotes));
  // Whoever asks sees a debt on the card. A busy phone may not have a colleague's yet.
  return debts.length > 0 || isSure ? debts : loadOpenDebts(repository, customerId, true);
}

/** The debts as they are now, while a payment for them stood open; undefined when they aren't what was owed then. */
export const debtsAsTheyStand = (
  repository: DataRepository,
  debts: readonly JobRecord[],
): Promise<JobRecord[] | undefined> =>
  asItStands(
    Promise.all(debts.map(async (debt) => (await jobAsOfNow(repository, debt.id)) ?? withoutDebt(debt))),
    (latest) => changedDebts(debts, latest),
  );

/** One that was deleted. */
const withoutDebt = (debt: JobRecord): JobRecord => ({ ...debt, iscilik: 0, malzemeler: [] });

/** The sale that a job was done for. */
export async function findSaleOfJob(
  repository: DataRepository,
  { randevuId, musteriId }: JobRecord,
): Promise<QuoteRecord | undefined> {
  if (!randevuId) return undefined;
  const quotes = await loadQuotesOfCustomer(repository, musteriId).catch(() => []);
  return quotes.find((one) => isSaleOfVisit(one, randevuId));
}

/** What is told before money is taken or asked for, while the customer may still give back what one of them brought. */
export async function noticeOfReturnableJob(
  repository: DataRepository,
  jobs: readonly JobRecord[],
): Promise<string | undefined> {
  for (const job of jobs) {
    const sale = await findSaleOfJob(repository, job);
    const notice = sale && noticeWhileReturnable(sale, new Date(), job.tarih);
    if (notice) return notice;
  }
  return undefined;
}
