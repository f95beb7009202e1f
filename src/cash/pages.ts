import { page } from '#/kit/pages/page';
import type { CustomerRecord } from '#/model/customer';
import type { JobRecord } from '#/model/job';
import type { QuoteRecord } from '#/model/quote';
import type { RecurringExpenseRecord } from '#/model/recurringExpense';

/** The business's cash book. */
export const cashDeskPage = page(() =>
  import('#/cash/desk/CashDeskPage').then((module) => module.CashDeskPage),
);
/** "Alacaklar": who owes the business money. */
export const receivablesPage = page(() =>
  import('#/cash/receivables/ReceivablesPage').then((module) => module.ReceivablesPage),
);
/** What is paid every month. */
export const recurringExpensesPage = page(() =>
  import('#/cash/recurring/RecurringExpensesPage').then((module) => module.RecurringExpensesPage),
);
/** Without an expense, a new one is entered. */
export const recurringExpenseEditorPage = page<{ expense?: RecurringExpenseRecord }>(() =>
  import('#/cash/recurring/RecurringExpenseEditorPage').then((module) => module.RecurringExpenseEditorPage),
);

/** "Hesap ekstresi": one customer's account, and its PDF. */
export const customerStatementPage = page<{ customerId: string }>(() =>
  import('#/cash/statement/AccountStatementPage').then((module) => module.AccountStatementPage),
);

export interface DebtEntryProps {
  customer: CustomerRecord;
  /** Without one, a new debt is written. */
  debt?: JobRecord;
  /** A maintenance contract's fee, ready to be written; its id stands for the period. */
  periodFee?: JobRecord;
}
/** "Borç yaz" */
export const debtEntryPage = page<DebtEntryProps>(() =>
  import('#/cash/debt/CustomerDebtEditorPage').then((module) => module.CustomerDebtEditorPage),
);

export interface RetailSaleProps {
  customer: CustomerRecord;
  /** A recorded sale whose goods change. Without one, a new sale is made. */
  sale?: QuoteRecord;
}
/** "Satış yap": goods over the counter, without a job. */
export const retailSalePage = page<RetailSaleProps>(() =>
  import('#/cash/sale/SaleEditorPage').then((module) => module.SaleEditorPage),
);
