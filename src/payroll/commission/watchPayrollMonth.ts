import { combineLatest, type Observable } from 'rxjs';
import {
  watchCommissionPaymentsForPeriod,
  watchSalaries,
  watchStaffTransactionsForPeriod,
} from '#/data/payrollQueries';
import { watchAcceptedQuotesBetween, watchQuotesByDifferenceDate } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { monthKey } from '#/kit/text/dates';
import type { MonthPeriod } from '#/kit/text/periods';
import type { CommissionPaymentRecord } from '#/model/olderPayments';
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
  /** What stands in the accounts for the month, cancelled entries too. */
  entries: readonly StaffMovementRecord[];
  profiles: readonly StaffPayProfile[];
}

/** Nothing comes before all of it is there: from a part, somebody would be paid wrongly or twice. */
export function watchPayrollMonth(
  repository: DataRepository,
  { start, end }: Pick<MonthPeriod, 'start' | 'end'>,
): Observable<PayrollMonth> {
  const month = monthKey(start);
  return combineLatest({
    accepted: watchAcceptedQuotesBetween(repository, start, end),
    changed: watchQuotesByDifferenceDate(repository, start, end),
    payments: watchCommissionPaymentsForPeriod(repository, month),
    entries: watchStaffTransactionsForPeriod(repository, month),
    profiles: watchSalaries(repository),
  });
}
