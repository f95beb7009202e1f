import { page } from '#/kit/pages/page';

/** "Rapor": what a month earned, and what money came and went. */
export const monthlyReportPage = page(() =>
  import('#/reports/month/MonthlyReportPage').then((module) => module.MonthlyReportPage),
);
/** "Mali müşavir dökümü": a month's books in one file; without a month, the last whole one. */
export const accountantWorkbookPage = page<{ month?: Date }>(() =>
  import('#/reports/accountant/AccountantWorkbookPage').then((module) => module.AccountantWorkbookPage),
);
/** "Müşteriler nereden geliyor" */
export const customerSourcesPage = page(() =>
  import('#/reports/sources/CustomerSourcesPage').then((module) => module.CustomerSourcesPage),
);
/** "Haftanın istisnaları": what others did that the owner may want to look at. */
export const exceptionsPage = page(() =>
  import('#/reports/exceptions/ExceptionDigestPage').then((module) => module.ExceptionDigestPage),
);

/** "Excel'den stok yükle": for the owner. */
export const stockImportPage = page(() =>
  import('#/reports/import/stock/StockImportPage').then((module) => module.StockImportPage),
);

/** "Excel'den müşteri aktar": for the owner. */
export const customerImportPage = page(() =>
  import('#/reports/import/customers/CustomerImportPage').then((module) => module.CustomerImportPage),
);
