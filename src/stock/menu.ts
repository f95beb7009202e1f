import type { MenuPages } from '#/kit/pages/menuPages';
import { salesProductsPage, stockListPage } from '#/stock/pages';

export const menuPages: MenuPages = { stok: stockListPage, urunler: salesProductsPage };
