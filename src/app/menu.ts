import type { MenuPages } from '#/kit/pages/menuPages';
import { page } from '#/kit/pages/page';

const businessMenuPage = page(() =>
  import('#/app/businessMenu/BusinessMenuPage').then((module) => module.BusinessMenuPage),
);
/** Stands in for the homes of the day, which say what there is to do. */
const welcomePage = page(() => import('#/app/WelcomePage').then((module) => module.WelcomePage));

export const menuPages: MenuPages = {
  genel: welcomePage,
  satisBugun: welcomePage,
  bugun: welcomePage,
  isletmem: businessMenuPage,
};
