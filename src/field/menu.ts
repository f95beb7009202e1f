import { checklistsPage, workshopPage } from '#/field/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = { atolye: workshopPage, kontrol: checklistsPage };
