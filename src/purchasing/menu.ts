/*
 * Maps the menu keys of the purchasing area to the pages they open.
 */
import type { MenuPages } from '#/kit/pages/menuPages';
import { purchaseInvoicesPage, purchasingPage, wholesalersPage } from '#/purchasing/pages';

export const menuPages: MenuPages = {
  satinAlma: purchasingPage,
  toptancilar: wholesalersPage,
  alisFaturalari: purchaseInvoicesPage,
};
