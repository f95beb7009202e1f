/*
 * Turns a member's entries, finished jobs and older payments into one list of lines, and works out
 * running balances and period statements from it. buildAccountLines puts the newest line first,
 * and both withRunningBalances and accountStatementForPeriod rely on that order. Only the present
 * balance comes from outside: earlier ones are found by taking the effects of later lines off it,
 * so the list has to hold everything up to now. The sums go by effect and not by amount, so a line
 * without effect moves no balance.
 */
import { sumOf } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import type { CancellationInfo } from '#/model/cancellation';
import { countsForEarnings } from '#/model/earnings';
import type { TechnicianPaymentRecord } from '#/model/olderPayments';
import { type StaffMovementRecord, staffMovementDirection } from '#/model/staffMovement';
import { accountLineDetail, staffEntryLabel } from '#/payroll/actions/staffEntryTexts';
import { earningJobs, type StaffRecords } from '#/payroll/balance/staffRecords';
import type { AccountMember } from '#/payroll/ledger/accountMember';

/** One line of a member's account. It comes from an entry, a finished job or a payment of former versions. */
export interface AccountLine {
  key: string;
  date: Date;
  title: string;
  detail: string;
  /** Whole lira, without a sign. */
  amount: number;
  /** Money that he has earned. */
  isCredit: boolean;
  /** What it changes in what the business owes him. */
  effect: number;
  cancelled: CancellationInfo | null;
  entry?: StaffMovementRecord;
  payment?: TechnicianPaymentRecord;
  job?: AppointmentRecord;
}

/** Newest first. */
export const buildAccountLines = (
  { entries, jobs, payments }: StaffRecords,
  { isPaidByJob, canAnswer }: Pick<AccountMember, 'isPaidByJob' | 'canAnswer'>,
): AccountLine[] =>
  [
    ...entries.map((entry) => entryLine(entry, canAnswer)),
    ...earningJobs(jobs, isPaidByJob).filter(countsForEarnings).map(jobLine),
    ...payments.map(paymentLine),
  ].sort((a, b) => b.date.getTime() - a.date.getTime());

/**
 * Amount and effect are read separately and may differ: an offset that still waits for an answer
 * can have an amount of 2000 and an effect of 0. The prefix of the key keeps entries, jobs and
 * payments with the same id apart.
 */
const entryLine = (entry: StaffMovementRecord, canAnswer: boolean): AccountLine => ({
  key: `e${entry.id}`,
  date: entry.tarih,
  title: staffEntryLabel(entry),
  detail: accountLineDetail(entry, canAnswer),
  amount: entry.tutar,
  isCredit: staffMovementDirection(entry.tur) === 'hak' && entry.etki >= 0,
  effect: entry.etki,
  cancelled: entry.iptal,
  entry,
});

function jobLine(job: AppointmentRecord): AccountLine {
  // A negative earning counts as 0, and with 0 the detail says that the office has yet to write
  // the sum.
  const earned = Math.max(job.hakedis, 0);
  return {
    key: `j${job.id}`,
    date: job.zaman,
    title: joinNonBlankWithDot(['İş başı', job.hakedisKalem.trim()]),
    detail: joinNonBlankWithDot([job.musteriAd.trim(), earned ? '' : 'hak edişi ofis yazacak']),
    amount: earned,
    isCredit: true,
    effect: earned,
    cancelled: null,
    job,
  };
}

/**
 * A cancelled payment of 500 still shows its amount but has the effect 0, where a valid one has
 * -500.
 */
const paymentLine = (payment: TechnicianPaymentRecord): AccountLine => ({
  key: `p${payment.id}`,
  date: payment.tarih,
  title: payment.tur === 'avans' ? 'Avans' : 'Ödeme',
  detail: joinNonBlankWithDot([payment.not.trim(), payment.yazan.trim()]),
  amount: payment.tutar,
  isCredit: false,
  effect: payment.iptal ? 0 : -payment.tutar,
  cancelled: payment.iptal,
  payment,
});

interface BalancedLine {
  line: AccountLine;
  /** What the business owed him after it; undefined when the balance isn't known. */
  balance: number | undefined;
}

/** The lines are the newest first, and so is the result. */
export function withRunningBalances(
  lines: readonly AccountLine[],
  balance: number | undefined,
): BalancedLine[] {
  // Walks back in time from the present balance. With a balance of 500 and effects of -200 and
  // 300, newest first, the lines get 500 and 700. An unknown balance stays undefined on every
  // line.
  let after = balance;
  return lines.map((line) => {
    const balanced = { line, balance: after };
    if (after !== undefined) after -= line.effect;
    return balanced;
  });
}

interface Period {
  start: Date;
  /** Left out. */
  end: Date;
}
/**
 * Neighbouring periods share this moment, so a line exactly on it belongs to the later one and
 * isn't counted twice.
 */
const isWithin = ({ date }: AccountLine, { start, end }: Period) => date >= start && date < end;
export const linesWithin = (lines: readonly BalancedLine[], period: Period) =>
  lines.filter(({ line }) => isWithin(line, period));

interface PeriodFigures {
  opening: number;
  earned: number;
  paid: number;
  closing: number;
}

export function monthFigures(lines: readonly AccountLine[], balance: number, period: Period): PeriodFigures {
  const within = lines.filter((line) => isWithin(line, period));
  const later = lines.filter(({ date }) => date >= period.end);
  // Takes back what came after the period: with 100 now and a later advance of 700, whose effect
  // is -700, the period closed at 800.
  const closing = balance - sumOf(later, ({ effect }) => effect);
  const earned = sumOf(within, ({ effect }) => Math.max(effect, 0));
  // The sign of the effect decides here, not the type: whatever lowers the balance counts as paid,
  // an offset too.
  const paid = sumOf(within, ({ effect }) => Math.max(-effect, 0));
  return { opening: closing - earned + paid, earned, paid, closing };
}

const earnedCategories = ['Maaş', 'İş başı', 'Satış primi', 'Prim', 'Açılış bakiyesi'] as const;
/**
 * The order of this list is the order of the totals in a statement.
 */
const statementCategories = [...earnedCategories, 'Ödeme', 'Avans', 'Nakitten mahsup'] as const;
type StatementCategory = (typeof statementCategories)[number];

const entryCategories: Record<string, StatementCategory> = {
  maas: 'Maaş',
  satisPrimi: 'Satış primi',
  prim: 'Prim',
  acilis: 'Açılış bakiyesi',
  avans: 'Avans',
  mahsup: 'Nakitten mahsup',
};

/**
 * A job is known by its field alone. A type that has no category above falls to 'Ödeme', which is
 * how older payments other than advances get there.
 */
function statementCategoryOf({ entry, job, payment }: AccountLine): StatementCategory {
  if (job) return 'İş başı';
  return entryCategories[entry?.tur ?? payment?.tur ?? ''] ?? 'Ödeme';
}

export interface AccountStatement extends PeriodFigures {
  /** Oldest first, with the balance after each. */
  lines: { line: AccountLine; balance: number }[];
  totals: { category: string; total: number }[];
}

export function accountStatementForPeriod(
  lines: readonly AccountLine[],
  balance: number,
  period: Period,
): AccountStatement {
  const figures = monthFigures(lines, balance, period);
  let after = figures.opening;
  // The balance is added up from the opening, so the lines have to be turned to oldest first
  // before the map. Leaving out lines without effect doesn't disturb the sum.
  const inPeriod = lines
    .filter((line) => line.effect !== 0 && isWithin(line, period))
    .toReversed()
    .map((line) => {
      after += line.effect;
      return { line, balance: after };
    });
  const totals = statementCategories.flatMap((category) => {
    const entries = inPeriod.filter(({ line }) => statementCategoryOf(line) === category);
    if (entries.length === 0) return [];
    const total = sumOf(entries, ({ line }) => line.effect);
    const isEarned = (earnedCategories as readonly string[]).includes(category);
    // Payments, advances and offsets lower the balance, so their sum is turned round: effects of
    // -700 and -300 are listed as 1000.
    return [{ category, total: isEarned ? total : -total }];
  });
  return { ...figures, lines: inPeriod, totals };
}
