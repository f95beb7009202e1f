import { page } from '#/kit/pages/page';
import type { RecurringExpenseRecord } from '#/model/recurringExpense';

/** The business's cash book. */
export const cashDeskPage = page(() =>
  import('#/cash/desk/CashDeskPage').then((module) => module.CashDeskPage),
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
