import type { MenuPages } from '#/kit/pages/menuPages';
import { labourPriceListPage } from '#/quotes/pages';

export const menuPages: MenuPages = { iscilik: labourPriceListPage };
