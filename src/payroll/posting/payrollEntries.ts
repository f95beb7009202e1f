import { monthKey } from '#/kit/text/dates';
import { amountFieldText, enteredAmount, formatLira, roundingHint } from '#/kit/text/money';
import type { MonthPeriod } from '#/kit/text/periods';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { mayPayStaffMember } from '#/model/rights';
import type { StaffMovementRecord } from '#/model/staffMovement';
import type { UserRecord } from '#/model/user';
import type { NewStaffEntry, PaidPerson } from '#/payroll/actions/staffEntry';
import { periodLabelOfKey } from '#/payroll/actions/staffEntryTexts';
import { commissionEntry, postingDateFor, staffEntryIdFor } from '#/payroll/commission/monthEntry';
import { commissionFigures } from '#/payroll/commission/salespersonMonth';
import {
  hasUnpaidPayrollItem,
  isSalaryOpen,
  openCommission,
  type PayrollRow,
} from '#/payroll/posting/payrollRows';

/** What was changed by hand for one person; the rest follows the month's figures. */
export interface PayrollInput {
  salary?: string;
  commission?: string;
  note?: string;
  isSelected?: boolean;
}

export function payrollFieldTexts(row: PayrollRow, input: PayrollInput = {}) {
  const payable = row.commission ? commissionFigures(row.commission).payable : 0;
  return {
    salary: input.salary ?? amountFieldText(row.salary),
    commission: input.commission ?? amountFieldText(Math.max(payable, 0)),
    note: input.note ?? '',
  };
}

/**
 * In what the amount differs from what was agreed, and what of it he has already. A raise is meant for the months to
 * come, and the one before is often written after it: so what he got for the month `before` stands there, too.
 */
export function salaryNote(
  { salary, olderSalaryPaid }: Pick<PayrollRow, 'salary' | 'olderSalaryPaid'>,
  typed: string,
  before?: Pick<StaffMovementRecord, 'donem' | 'tutar'>,
): string {
  return joinNonBlankWithDot([
    enteredAmount(typed) === salary ? '' : `Tanımdaki ${formatLira(salary)}`,
    before && before.tutar !== salary
      ? `${periodLabelOfKey(before.donem)}: ${formatLira(before.tutar)} yazıldı`
      : '',
    olderSalaryPaid > 0
      ? `${formatLira(olderSalaryPaid)} eski Maaşlar ekranından ödendi; bakiyeye kalanı girer`
      : '',
    roundingHint(typed) ?? '',
  ]);
}

/** Something that was typed and can still be written: leaving the page would lose it. */
export function holdsTypedPay(row: PayrollRow, input: PayrollInput = {}): boolean {
  const proposed = payrollFieldTexts(row);
  const typed = payrollFieldTexts(row, input);
  return (
    (isSalaryOpen(row) && (typed.salary !== proposed.salary || typed.note !== proposed.note)) ||
    (openCommission(row) !== undefined && typed.commission !== proposed.commission)
  );
}

/**
 * Will be written with the button: whoever has something open, unless he was left out by hand. Who has left, or
 * came only after the month, is paid a salary only when somebody says so.
 */
export const isMonthEndPostingDue = (person: UserRecord, row: PayrollRow, input: PayrollInput = {}) =>
  mayPayStaffMember(person, row.uid) &&
  hasUnpaidPayrollItem(row) &&
  (input.isSelected ?? (row.isActive && row.hadBegun));

interface PayrollPosting {
  id: string;
  person: PaidPerson;
  entry: NewStaffEntry;
}

interface Posted {
  rows: readonly PayrollRow[];
  inputs: Readonly<Record<string, PayrollInput>>;
  period: MonthPeriod;
  /** The ids of all entries that the month has, cancelled ones too. */
  taken: Iterable<string>;
  now: Date;
}

/** The month's entries for everybody who is chosen. What stands in an account already isn't written again. */
export function payrollPostings(
  person: UserRecord,
  { rows, inputs, period, taken, now }: Posted,
): PayrollPosting[] {
  const ids = new Set(taken);
  const month = monthKey(period.start);
  const when = { donem: month, tarih: postingDateFor(period, now) };
  const postings: PayrollPosting[] = [];
  function post({ uid, name }: PaidPerson, kind: 'maas' | 'satisPrimi', entry: NewStaffEntry) {
    const id = staffEntryIdFor(kind, uid, month, ids);
    ids.add(id);
    postings.push({ id, person: { uid, name }, entry });
  }

  for (const row of rows) {
    const input = inputs[row.uid];
    if (!isMonthEndPostingDue(person, row, input)) continue;
    const typed = payrollFieldTexts(row, input);

    const salary = enteredAmount(typed.salary);
    if (isSalaryOpen(row) && salary > 0) {
      const asAgreed = salary === row.salary ? '' : `${formatLira(row.salary)} yerine`;
      post(row, 'maas', {
        ...when,
        tur: 'maas',
        tutar: salary,
        etki: salary - row.olderSalaryPaid,
        eskiOdenen: row.olderSalaryPaid,
        aciklama: typed.note.trim() || asAgreed,
      });
    }

    const sold = openCommission(row);
    const commission = enteredAmount(typed.commission);
    if (sold && commission > 0) post(row, 'satisPrimi', commissionEntry(sold, commission, when));
  }
  return postings;
}
