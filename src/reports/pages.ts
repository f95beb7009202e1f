import { page } from '#/kit/pages/page';
import type { CustomerRecord } from '#/model/customer';
import type { RemovedDocument } from '#/model/removedCustomer';

/** "Rapor": what a month earned, and what money came and went. */
export const monthlyReportPage = page(() =>
  import('#/reports/month/ProfitReportPage').then((module) => module.ProfitReportPage),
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

/** "İşlem geçmişi": who did what in the business, or for one customer. */
export const activityLogPage = page<{ customer?: CustomerRecord }>(() =>
  import('#/reports/audit/ActivityLogPage').then((module) => module.ActivityLogPage),
);

/** "Kartı silinen müşteriler": for the owner, and with `account` for administrators. */
export const removedCustomersPage = page<{ account?: { uid: string; title: string } }>(() =>
  import('#/reports/audit/RemovedCustomersPage').then((module) => module.RemovedCustomersPage),
);
export const removedDocumentPage = page<{ document: RemovedDocument; customerName: string }>(() =>
  import('#/reports/audit/RemovedDocumentPage').then((module) => module.RemovedDocumentPage),
);

/** "Belge sil": for administrators, in the account `uid`, which they know as `title`. */
export const recordDeletionPage = page<{ uid: string; title: string }>(() =>
  import('#/reports/audit/RecordDeletionPage').then((module) => module.RecordDeletionPage),
);
