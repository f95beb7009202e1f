import type { MenuPages } from '#/kit/pages/menuPages';
import {
  commissionsPage,
  ownAccountPage,
  salespersonDifferencesPage,
  staffPayListPage,
} from '#/payroll/pages';

export const menuPages: MenuPages = {
  maaslar: staffPayListPage,
  cari: ownAccountPage,
  prim: commissionsPage,
  farklar: salespersonDifferencesPage,
};
