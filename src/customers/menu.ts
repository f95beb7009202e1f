import { afterCallPage, customerListPage, receivablesPage, searchPage } from '#/customers/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = {
  arama: searchPage,
  hizliMusteri: afterCallPage,
  musteriler: customerListPage,
  alacaklar: receivablesPage,
};
