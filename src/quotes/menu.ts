import type { MenuPages } from '#/kit/pages/menuPages';
import { labourPriceListPage, priceListPage, quoteListPage, quotePage } from '#/quotes/pages';

export const menuPages: MenuPages = {
  teklifler: quoteListPage,
  teklif: quotePage,
  iscilik: labourPriceListPage,
  fiyat: priceListPage,
};
