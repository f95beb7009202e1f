import { cashDeskPage } from '#/cash/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = { kasa: cashDeskPage };
