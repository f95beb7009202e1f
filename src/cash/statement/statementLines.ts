import type { CustomerBooks } from '#/data/customerBooks';
import { isSameDay } from '#/kit/text/calendar';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { compareDates } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { cancelledPaymentsNote } from '#/model/cancelledPaymentsNote';
import type { CollectionRecord } from '#/model/collection';
import { customerAccountTotals } from '#/model/customerAccountTotals';
import { jobTotal, jobWorkSummary } from '#/model/job';
import { quoteNumberLabel } from '#/model/quote';
import { addedVat, quoteOwed } from '#/model/quoteBalance';
import { jobsNotFromAcceptedQuotes, linkedIdsOfAcceptedQuotes } from '#/model/quoteLists';

export interface StatementLine {
  date: Date;
  description: string;
  /** Whole lira; a line has either a debt or a payment. */
  debt: number;
  payment: number;
  /** What the customer owes after it. */
  balance: number;
}
type Movement = Omit<StatementLine, 'balance'>;

/** Oldest first, with the balance after each movement. */
export function buildStatementLines(books: CustomerBooks): StatementLine[] {
  let balance = 0;
  return [...debtsOf(books), ...paymentsOf(books)].sort(statementLineOrder).map((movement) => {
    balance += movement.debt - movement.payment;
    return { ...movement, balance };
  });
}

export const statementBalance = (lines: readonly StatementLine[]) => lines.at(-1)?.balance ?? 0;

/** Work that was sold stands in the account as its sale. */
function debtsOf({ jobs, quotes }: CustomerBooks): Movement[] {
  const ownJobs = jobsNotFromAcceptedQuotes(jobs, linkedIdsOfAcceptedQuotes(quotes));
  const work = ownJobs
    .filter((one) => !one.iptal)
    .map((one) => ({ date: one.tarih, description: jobWorkSummary(one), debt: jobTotal(one), payment: 0 }));
  const sales = quotes
    .filter((one) => one.durum === 'kabul')
    .map((one) => ({
      date: one.sonucTarihi ?? one.tarih,
      // The customer has signed for less.
      description: joinNonBlankWithDot([
        `Satış ${quoteNumberLabel(one)}`,
        one.aciklama.trim(),
        addedVat(one) > 0 ? 'KDV dahil' : '',
      ]),
      debt: quoteOwed(one),
      payment: 0,
    }));
  return [...work, ...sales].filter(({ debt }) => debt >= 1);
}

/** One sum that was spread over several debts is one payment: the customer gave it once. */
function paymentsOf(books: CustomerBooks): Movement[] {
  const cancelled = cancelledJobAndSaleIds(books);
  const payments = new Map<string, Movement>();
  for (const one of books.collections) {
    if (one.iptal || cancelled.jobs.has(one.isId) || cancelled.quotes.has(one.teklifId)) continue;
    const label = methodLabel(one.yontem);
    const key = `${one.tarih.getTime()} ${label}`;
    const paid = (payments.get(key)?.payment ?? 0) + one.tutar;
    payments.set(key, { date: one.tarih, description: `Ödeme (${label})`, debt: 0, payment: paid });
  }
  return [...payments.values()].filter(({ payment }) => payment > 0);
}

/** Through whose terminal a card went is no matter of the customer's. */
function methodLabel(method: string): string {
  const label = method.trim() || 'Nakit';
  return label === 'Toptancı POS' || label === 'Kart taksit' ? 'Kart' : label;
}

/** Who pays on the day of the work never stands there with money to his credit. */
function statementLineOrder(a: Movement, b: Movement): number {
  if (!isSameDay(a.date, b.date)) return compareDates(a.date, b.date);
  return Number(a.payment > 0) - Number(b.payment > 0) || compareDates(a.date, b.date);
}

const cancelledJobAndSaleIds = ({ jobs, quotes }: CustomerBooks) => ({
  jobs: new Set(jobs.filter((one) => one.iptal).map((one) => one.id)),
  quotes: new Set(quotes.filter((one) => one.durum === 'iptal').map((one) => one.id)),
});

/** What was taken for work and sales that were cancelled later. */
export function statementNote(books: CustomerBooks, format: (amount: number) => string): string | null {
  const cancelled = cancelledJobAndSaleIds(books);
  const valid = books.collections.filter((one) => !one.iptal);
  const onJobs = valid.filter((one) => cancelled.jobs.has(one.isId));
  const onSales = valid.filter((one) => !cancelled.jobs.has(one.isId) && cancelled.quotes.has(one.teklifId));
  const refunded =
    sumOf(books.jobs, (one) => (one.iptal ? one.iadeEdilen : 0)) +
    sumOf(books.quotes, (one) => (one.durum === 'iptal' ? one.iadeEdilen : 0));
  const amounts = { onJobs: sumOf(onJobs, paid), onSales: sumOf(onSales, paid), refunded };
  return cancelledPaymentsNote(amounts, format);
}
const paid = ({ tutar }: CollectionRecord) => tutar;

/** Paid twice, say: so much lower is his account than what his open records add up to. */
export function overpaidAmount({ jobs, quotes }: CustomerBooks, balance: number): number {
  return Math.max(customerAccountTotals(jobs, quotes, true).remaining - balance, 0);
}

export function overpaymentNote(books: CustomerBooks, balance: number): string | null {
  const { remaining } = customerAccountTotals(books.jobs, books.quotes, true);
  return overpaidAmount(books, balance) > 0
    ? `Fazla ödenen ${formatLira(remaining - balance)} bakiyeden düşüldü; açık kayıtların kalanı ${formatLira(remaining)}.`
    : null;
}
