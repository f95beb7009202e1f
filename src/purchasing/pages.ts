import { page } from '#/kit/pages/page';
import type { InvoiceEditorProps } from '#/purchasing/invoices/InvoiceEditorPage';
import type { PurchaseRequestProps } from '#/purchasing/orders/PurchaseRequestFormPage';

/** "Satın alma": every request and order, and what the shelf is running out of. */
export const purchasingPage = page(() =>
  import('#/purchasing/orders/PurchasingScreen').then((module) => module.PurchasingScreen),
);
/** One request or order, with the steps that the person may take. */
export const purchasePage = page<{ purchaseId: string }>(() =>
  import('#/purchasing/orders/PurchaseDetailPage').then((module) => module.PurchaseDetailPage),
);
/** "Satın alma talebi" */
export const purchaseRequestPage = page<PurchaseRequestProps>(() =>
  import('#/purchasing/orders/PurchaseRequestFormPage').then((module) => module.PurchaseRequestFormPage),
);

/** "Toptancılar": from whom the business buys, and what it owes them. */
export const wholesalersPage = page(() =>
  import('#/purchasing/wholesalers/WholesalerListScreen').then((module) => module.WholesalerListScreen),
);
/** One wholesaler's account. */
export const wholesalerPage = page<{ supplierId: string }>(() =>
  import('#/purchasing/wholesalers/WholesalerAccountScreen').then((module) => module.WholesalerAccountScreen),
);

/** "Alış faturaları": what was bought from whom, and whether it arrived. */
export const purchaseInvoicesPage = page(() =>
  import('#/purchasing/invoices/PurchaseInvoiceListPage').then((module) => module.PurchaseInvoiceListPage),
);
/** One booked invoice. */
export const invoicePage = page<{ invoiceId: string }>(() =>
  import('#/purchasing/invoices/InvoicePage').then((module) => module.InvoicePage),
);
/** "Fatura gir" */
export const invoiceEditorPage = page<InvoiceEditorProps>(() =>
  import('#/purchasing/invoices/InvoiceEditorPage').then((module) => module.InvoiceEditorPage),
);
