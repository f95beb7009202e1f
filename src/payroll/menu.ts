/*
 * Tells the menu which payroll page each of its keys opens.
 */
import type { MenuPages } from '#/kit/pages/menuPages';
import {
  commissionsPage,
  ownAccountPage,
  salespersonDifferencesPage,
  staffPayListPage,
  technicianEarningsPage,
} from '#/payroll/pages';

export const menuPages: MenuPages = {
  maaslar: staffPayListPage,
  cari: ownAccountPage,
  prim: commissionsPage,
  hakedis: technicianEarningsPage,
  farklar: salespersonDifferencesPage,
};
