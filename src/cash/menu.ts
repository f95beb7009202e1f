import { cashDeskPage, receivablesPage } from '#/cash/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = { kasa: cashDeskPage, alacaklar: receivablesPage };
