import { ownerDashboardPage } from '#/app/dashboard/pages';
import { dayHomePage, salesRepHomePage } from '#/app/today/pages';
import type { MenuPages } from '#/kit/pages/menuPages';
import { page } from '#/kit/pages/page';

const businessMenuPage = page(() =>
  import('#/app/businessMenu/BusinessMenuPage').then((module) => module.BusinessMenuPage),
);

export const menuPages: MenuPages = {
  genel: ownerDashboardPage,
  bugun: dayHomePage,
  satisBugun: salesRepHomePage,
  isletmem: businessMenuPage,
};
