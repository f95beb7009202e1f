import { page } from '#/kit/pages/page';
import { pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';

export interface QuoteEditorProps {
  customer: CustomerRecord;
  /** Without one, a new quote is written. */
  quote?: QuoteRecord;
  /** Writes a new quote that takes the place of the given one. */
  isRevision?: boolean;
  /** The sales meeting that the new quote comes from. */
  meeting?: AppointmentRecord;
}
/** Opens the saved quote's page in its place; after an edit it only closes. */
export const quoteEditorPage = page<QuoteEditorProps>(
  () => import('#/quotes/editor/QuoteEditorPage').then((module) => module.QuoteEditorPage),
  { besidePanel: true },
);

/** `filter` is a key of the list's own filters, such as "onay". */
export const quoteListPage = page<{ filter?: string }>(() =>
  import('#/quotes/list/QuoteListPage').then((module) => module.QuoteListPage),
);
export const opensQuotes = (filter: string) => () => pushScreen(quoteListPage, { filter });

/** One quote or retail sale. */
export const quotePage = page<{ quoteId: string }>(
  () => import('#/quotes/page/QuotePage').then((module) => module.QuotePage),
  { besidePanel: true },
);

/** What the business asks for its kinds of work, and what it pays its technicians for them. */
export const labourPriceListPage = page(() =>
  import('#/quotes/labour/LabourPriceListPage').then((module) => module.LabourPriceListPage),
);

/** "Fiyat listesi": the prices that customers see. */
export const priceListPage = page(
  () => import('#/quotes/prices/ServicePriceListPage').then((module) => module.ServicePriceListPage),
  { besidePanel: true },
);

export interface RetailSaleProps {
  customer: CustomerRecord;
  /** A recorded sale whose goods change. Without one, a new sale is made. */
  sale?: QuoteRecord;
}
/** "Satış yap": goods over the counter, without a job. */
export const retailSalePage = page<RetailSaleProps>(
  () => import('#/quotes/sale/SaleEditorPage').then((module) => module.SaleEditorPage),
  { besidePanel: true },
);
