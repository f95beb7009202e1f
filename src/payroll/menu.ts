import type { MenuPages } from '#/kit/pages/menuPages';
import { ownAccountPage, staffPayListPage } from '#/payroll/pages';

export const menuPages: MenuPages = { maaslar: staffPayListPage, cari: ownAccountPage };
