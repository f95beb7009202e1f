import { maintenanceContractsPage } from '#/contracts/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = { sozlesmeler: maintenanceContractsPage };
