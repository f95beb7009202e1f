import { formatDayMonth, monthKey } from '#/kit/text/dates';
import { sumOf } from '#/kit/text/numbers';
import type { MonthPeriod } from '#/kit/text/periods';
import { joinNonBlankWithDot, locativeOf } from '#/kit/text/phrases';
import { compareTurkish } from '#/kit/text/turkish';
import { departmentsText } from '#/model/departments';
import {
  effectivePayScheme,
  isSalaried,
  type PayScheme,
  payPlanLabel,
  type StaffPayProfile,
} from '#/model/payProfile';
import { hasSignInAccount, type StaffMovementRecord } from '#/model/staffMovement';
import type { UserRecord } from '#/model/user';
import type { PaidPerson } from '#/payroll/actions/staffEntry';
import { haveSalesChanged, postedEntry } from '#/payroll/commission/monthEntry';
import {
  commissionFigures,
  type SalespersonMonth,
  salespersonMonth,
} from '#/payroll/commission/salespersonMonth';
import type { PayrollMonth } from '#/payroll/commission/watchPayrollMonth';

/** What somebody gets for one month, and what of it has been written. */
export interface PayrollRow extends PaidPerson {
  departments: string;
  scheme: PayScheme | '';
  isActive: boolean;
  /** Came to the team in the month or before it. */
  hadBegun: boolean;
  /** When he came, if it was in this month. */
  cameOn: Date | undefined;
  isSignInClosed: boolean;
  /** As agreed; 0 for who has none. */
  salary: number;
  /** Paid for the month by a former version. */
  olderSalaryPaid: number;
  postedSalary: StaffMovementRecord | undefined;
  /** Undefined for who gets no commission. */
  commission: SalespersonMonth | undefined;
  isOlderCommissionPaid: boolean;
  postedCommission: StaffMovementRecord | undefined;
}

/** Of the team's first members, and of some without a sign-in, nobody knows since when they are here. */
const hereSince = (uid: string, { ekip }: UserRecord, profile: StaffPayProfile | undefined) =>
  ekip[uid]?.tarih ?? profile?.tarih;

export function hadBegunBefore(
  end: Date,
  uid: string,
  business: UserRecord,
  profile: StaffPayProfile | undefined,
): boolean {
  const since = hereSince(uid, business, profile);
  return !since || since < end;
}

/** Everybody with a salary or a commission in the month, by name. */
export function payrollRows(
  business: UserRecord,
  source: PayrollMonth,
  { start, end }: Pick<MonthPeriod, 'start' | 'end'>,
): PayrollRow[] {
  const { ekip, primKurali } = business;
  const { olderSalaries, payments, entries } = source;
  const month = monthKey(start);
  const profiles = new Map(source.profiles.map((profile) => [profile.id, profile]));
  const rows: PayrollRow[] = [];
  for (const uid of new Set([...Object.keys(ekip), ...profiles.keys()])) {
    const profile = profiles.get(uid);
    const member = ekip[uid];
    const name = member?.ad || profile?.ad || '';
    const duties = member?.departmanlar ?? [];
    const since = hereSince(uid, business, profile);
    const getsCommission = profile?.sekil ? profile.sekil === 'maasPrim' : duties.includes('satis');
    const row: PayrollRow = {
      uid,
      name,
      departments: duties.length > 0 ? departmentsText(duties) : '',
      scheme: profile ? effectivePayScheme(profile) : '',
      isActive: profile?.aktif !== false && (member !== undefined || !hasSignInAccount(uid)),
      hadBegun: hadBegunBefore(end, uid, business, profile),
      cameOn: since && since >= start && since < end ? since : undefined,
      isSignInClosed: member?.durdu ?? false,
      salary: profile && isSalaried(profile) ? Math.max(profile.maas, 0) : 0,
      olderSalaryPaid: sumOf(
        olderSalaries.filter(({ kisiId, donem, iptal }) => kisiId === uid && donem === month && !iptal),
        ({ tutar }) => tutar,
      ),
      postedSalary: postedEntry(entries, 'maas', uid),
      commission: getsCommission ? salespersonMonth({ uid, name }, source, primKurali) : undefined,
      isOlderCommissionPaid: payments.some(({ satisciUid }) => satisciUid === uid),
      postedCommission: postedEntry(entries, 'satisPrimi', uid),
    };
    const isPosted = row.postedSalary || row.postedCommission;
    if (isPosted || (row.isActive && (row.salary > 0 || row.commission))) rows.push(row);
  }
  return rows.sort((a, b) => compareTurkish(a.name, b.name));
}

/** What he does, how he is paid, and why a whole salary may be too much for the month. */
export const payrollRowDetail = (row: PayrollRow): string =>
  joinNonBlankWithDot([
    row.departments,
    payPlanLabel(row.scheme),
    row.isActive ? '' : 'ayrıldı',
    row.hadBegun ? '' : 'sonradan başladı',
    row.cameOn ? `${locativeOf(formatDayMonth(row.cameOn))} başladı` : '',
    row.isActive && row.isSignInClosed ? 'girişi kapalı' : '',
  ]);

export const isSalaryOpen = ({ salary, postedSalary }: PayrollRow) => salary > 0 && !postedSalary;

/** The commission that can still be written. */
export const openCommission = (row: PayrollRow): SalespersonMonth | undefined =>
  row.postedCommission || row.isOlderCommissionPaid ? undefined : row.commission;

/** The commission as it was written, if more was sold in the month since, or a sale fell through. */
export const outdatedCommission = ({ postedCommission: entry, commission }: PayrollRow) =>
  entry && commission && haveSalesChanged(entry, commission) ? entry : undefined;

export function isCommissionDue(row: PayrollRow): boolean {
  const commission = openCommission(row);
  return commission !== undefined && commissionFigures(commission).payable >= 1;
}

export const hasUnpaidPayrollItem = (row: PayrollRow): boolean => isSalaryOpen(row) || isCommissionDue(row);
