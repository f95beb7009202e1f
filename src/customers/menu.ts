import { customerListPage } from '#/customers/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = { musteriler: customerListPage };
