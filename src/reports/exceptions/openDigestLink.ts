/*
 * Turns a link of the exception digest into the page where its subject can be looked at. The kind
 * picks the page: quotes, customers, counts and products are opened by the link's id, while the
 * pages for cash desk, pay, wholesalers and purchasing get none. The stock cards come from the
 * caller and matter for products alone.
 */
import { cashDeskPage } from '#/cash/pages';
import { customerPage } from '#/customers/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import type { StockCardRecord } from '#/model/stockCard';
import { staffPayListPage } from '#/payroll/pages';
import { purchasingPage, wholesalersPage } from '#/purchasing/pages';
import { quotePage } from '#/quotes/pages';
import type { DigestLink } from '#/reports/exceptions/buildExceptionDigest';
import { productPage, stockCountPage, stockListPage } from '#/stock/pages';

/** A product that is in no list any more opens the list. */
export function openDigestLink({ kind, id }: DigestLink, stockCards: readonly StockCardRecord[]) {
  switch (kind) {
    case 'teklif':
      return pushScreen(quotePage, { quoteId: id });
    case 'musteri':
      return pushScreen(customerPage, { customerId: id });
    case 'kasa':
      return pushScreen(cashDeskPage);
    case 'maas':
      return pushScreen(staffPayListPage);
    case 'sayim':
      return pushScreen(stockCountPage, { countId: id });
    case 'stok':
      // An empty stockCards leads to the list as well, since some() finds nothing in it.
      return stockCards.some((card) => card.id === id)
        ? pushScreen(productPage, { cardId: id })
        : pushScreen(stockListPage);
    case 'toptanci':
      return pushScreen(wholesalersPage);
    case 'satinalma':
      return pushScreen(purchasingPage);
  }
}
