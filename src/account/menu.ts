import { teamPage } from '#/account/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = { ekip: teamPage };
