import type { MenuPages } from '#/kit/pages/menuPages';
import { purchasingPage, wholesalersPage } from '#/purchasing/pages';

export const menuPages: MenuPages = { satinAlma: purchasingPage, toptancilar: wholesalersPage };
