import { pushScreen } from '#/kit/pages/pageStack';
import type { CustomerRecord } from '#/model/customer';
import { isRetailSale, type QuoteRecord } from '#/model/quote';
import { quoteEditorPage, retailSalePage } from '#/quotes/pages';

/** Sales over the counter have an editor of their own. */
export const openQuoteEditor = (customer: CustomerRecord, quote: QuoteRecord): Promise<void> =>
  isRetailSale(quote)
    ? pushScreen(retailSalePage, { customer, sale: quote })
    : pushScreen(quoteEditorPage, { customer, quote });
