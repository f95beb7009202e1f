import { dayHomePage, salesRepHomePage } from '#/app/today/pages';
import type { MenuPages } from '#/kit/pages/menuPages';
import { page } from '#/kit/pages/page';

const businessMenuPage = page(() =>
  import('#/app/businessMenu/BusinessMenuPage').then((module) => module.BusinessMenuPage),
);

export const menuPages: MenuPages = {
  // Until there is a dashboard, the owner of a team starts with the day too.
  genel: dayHomePage,
  bugun: dayHomePage,
  satisBugun: salesRepHomePage,
  isletmem: businessMenuPage,
};
