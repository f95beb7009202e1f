import type { StatusTone } from '#/kit/statusTone';
import { clockOf, startOfMonth, startOfPreviousMonth } from '#/kit/text/calendar';
import { monthKey } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { compareByNameTurkish } from '#/kit/text/order';
import type { MonthPeriod } from '#/kit/text/periods';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { departmentsText } from '#/model/departments';
import {
  effectivePayScheme,
  isSalaried,
  payArrangementSummary,
  payProfile,
  type StaffPayProfile,
} from '#/model/payProfile';
import { mayPayStaffMember } from '#/model/rights';
import { hasSignInAccount, type StaffMovementRecord } from '#/model/staffMovement';
import type { UserRecord } from '#/model/user';
import type { PayrollMonth } from '#/payroll/commission/watchPayrollMonth';
import {
  hadBegunBefore,
  isCommissionDue,
  outdatedCommission,
  type PayrollRow,
  payrollRows,
} from '#/payroll/posting/payrollRows';

/**
 * Everybody who is paid: the team, with or without an arrangement, and people without a sign-in. Whoever has left
 * the team counts as gone, and comes last.
 */
export function staffPayListEntries(
  { ekip }: UserRecord,
  profiles: readonly StaffPayProfile[],
  now: Date,
): StaffPayProfile[] {
  const stored = new Map(profiles.map((profile) => [profile.id, profile]));
  const team = Object.entries(ekip).map(
    ([uid, { ad }]) => stored.get(uid) ?? { ...payProfile.read(uid, {}, now), ad },
  );
  const others = profiles
    .filter(({ id }) => !(id in ekip))
    .map((profile) => (hasSignInAccount(profile.id) ? { ...profile, aktif: false } : profile));
  return [...team, ...others].sort((a, b) => Number(b.aktif) - Number(a.aktif) || compareByNameTurkish(a, b));
}

/** Who should have got a salary for the previous month and has none in his account. */
export function unpostedSalaries(
  now: Date,
  business: UserRecord,
  previousMonth: readonly StaffMovementRecord[],
  profiles: readonly StaffPayProfile[],
): StaffPayProfile[] {
  const month = monthKey(startOfPreviousMonth(now));
  const posted = new Set(
    previousMonth
      .filter(({ tur, donem, iptal }) => tur === 'maas' && donem === month && !iptal)
      .map(({ kisiUid }) => kisiUid),
  );
  const workedThen = (one: StaffPayProfile) =>
    (one.id in business.ekip || !hasSignInAccount(one.id)) &&
    hadBegunBefore(startOfMonth(now), one.id, business, one);
  return profiles.filter(
    (one) => one.aktif && isSalaried(one) && one.maas > 0 && workedThen(one) && !posted.has(one.id),
  );
}

/**
 * Whose commission no longer fits his sales, of those whom the viewer may pay. It is cancelled and then written anew:
 * whoever is called away in between would leave him without.
 */
export function changedCommissions(
  viewer: UserRecord,
  business: UserRecord,
  pay: PayrollMonth,
  month: MonthPeriod,
): PayrollRow[] {
  const wasCancelled = ({ uid }: PayrollRow) =>
    pay.entries.some(({ tur, kisiUid, iptal }) => tur === 'satisPrimi' && kisiUid === uid && iptal);
  return payrollRows(business, pay, month).filter(
    (row) =>
      mayPayStaffMember(viewer, row.uid) &&
      (outdatedCommission(row) || (isCommissionDue(row) && wasCancelled(row))),
  );
}

/** In the first days of a month the past one is written. */
export const defaultPayrollMonth = (now: Date) =>
  clockOf(now).day > 10 ? startOfMonth(now) : startOfPreviousMonth(now);

export function payListSubtitle(profile: StaffPayProfile, { ekip }: UserRecord): string {
  const duties = ekip[profile.id]?.departmanlar ?? [];
  const without = hasSignInAccount(profile.id) ? '' : 'Uygulamada hesabı yok';
  return joinNonBlankWithDot([
    duties.length > 0 ? departmentsText(duties) : without,
    effectivePayScheme(profile) ? payArrangementSummary(profile) : '',
  ]);
}

export interface PayListStatus {
  text: string;
  tone: StatusTone;
}

export function payListStatus(profile: StaffPayProfile, balance: number): PayListStatus {
  if (!profile.aktif)
    return {
      text: joinNonBlankWithDot(['Ayrıldı', balance === 0 ? '' : formatLira(balance)]),
      tone: 'sonuk',
    };
  if (!effectivePayScheme(profile)) return { text: 'Ücret şekli seçilmedi', tone: 'uyari' };
  if (balance > 0) return { text: `Alacağı ${formatLira(balance)}`, tone: 'uyari' };
  return balance === 0
    ? { text: 'Alacağı yok', tone: 'tamam' }
    : { text: `Fazla ödeme ${formatLira(-balance)}`, tone: 'bilgi' };
}
