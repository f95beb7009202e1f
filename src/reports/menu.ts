import type { MenuPages } from '#/kit/pages/menuPages';
import { exceptionsPage } from '#/reports/pages';

export const menuPages: MenuPages = { istisnalar: exceptionsPage };
