/*
 * Maps menu keys to the depot and vehicles pages.
 */
import type { MenuPages } from '#/kit/pages/menuPages';
import { depotPage, vehiclesPage } from '#/materials/pages';

export const menuPages: MenuPages = { talepler: depotPage, arac: vehiclesPage };
