import type { MenuPages } from '#/kit/pages/menuPages';
import { labourPriceListPage, quoteListPage, quotePage } from '#/quotes/pages';

export const menuPages: MenuPages = {
  teklifler: quoteListPage,
  teklif: quotePage,
  iscilik: labourPriceListPage,
};
