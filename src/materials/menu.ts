import type { MenuPages } from '#/kit/pages/menuPages';
import { depotPage } from '#/materials/pages';

export const menuPages: MenuPages = { talepler: depotPage };
