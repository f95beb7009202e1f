import { combineLatest, map, type Observable } from 'rxjs';
import {
  watchCommissionPaymentsForPeriod,
  watchSalaryPaymentsForPeriod,
  watchStaffTransactionsForPeriod,
  watchWholeSalaries,
} from '#/data/payrollQueries';
import { watchAcceptedQuotesBetween, watchQuotesByDifferenceDate } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { monthKey } from '#/kit/text/dates';
import type { MonthPeriod } from '#/kit/text/periods';
import type { CommissionPaymentRecord, SalaryPaymentRecord } from '#/model/olderPayments';
import type { StaffPayProfile } from '#/model/payProfile';
import type { QuoteRecord } from '#/model/quote';
import type { StaffMovementRecord } from '#/model/staffMovement';

/** What the pay of a month follows from. */
export interface PayrollMonth {
  /** Sold in the month. */
  accepted: readonly QuoteRecord[];
  /** Whose price changed in the month. */
  changed: readonly QuoteRecord[];
  /** Commissions that a former version has paid. */
  payments: readonly CommissionPaymentRecord[];
  /** The salaries that it has paid. */
  olderSalaries: readonly SalaryPaymentRecord[];
  /** What stands in the accounts for the month, cancelled entries too. */
  entries: readonly StaffMovementRecord[];
  profiles: readonly StaffPayProfile[];
}

/** Null while this phone has only a part of it: from that, somebody would be paid wrongly or twice. */
export function watchPayrollMonth(
  repository: DataRepository,
  { start, end }: Pick<MonthPeriod, 'start' | 'end'>,
): Observable<PayrollMonth | null> {
  const month = monthKey(start);
  return combineLatest({
    accepted: watchAcceptedQuotesBetween(repository, start, end),
    changed: watchQuotesByDifferenceDate(repository, start, end),
    payments: watchCommissionPaymentsForPeriod(repository, month),
    entries: watchStaffTransactionsForPeriod(repository, month),
    olderSalaries: watchSalaryPaymentsForPeriod(repository, month),
    profiles: watchWholeSalaries(repository),
  }).pipe(
    map(({ accepted, changed, payments, entries, olderSalaries, profiles }) => {
      const lists = [accepted, changed, payments, entries, olderSalaries, profiles];
      if (lists.some(({ isComplete }) => !isComplete)) return null;
      return {
        accepted: accepted.records,
        changed: changed.records,
        payments: payments.records,
        entries: entries.records,
        olderSalaries: olderSalaries.records,
        profiles: profiles.records,
      };
    }),
  );
}
