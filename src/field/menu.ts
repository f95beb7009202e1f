import { checklistsPage } from '#/field/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = { kontrol: checklistsPage };
