import type { MenuPages } from '#/kit/pages/menuPages';
import { salesProductsPage, stockCountsPage, stockListPage } from '#/stock/pages';

export const menuPages: MenuPages = {
  sayim: stockCountsPage,
  stok: stockListPage,
  urunler: salesProductsPage,
};
