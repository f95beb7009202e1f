import type { MenuPages } from '#/kit/pages/menuPages';

const files = import.meta.glob<{ menuPages: MenuPages }>('/src/**/menu.ts', { eager: true });

/** Every page that a menu, a notification or a link can open. What isn't here stands on no menu. */
export const menuPages: MenuPages = Object.assign({}, ...Object.values(files).map((file) => file.menuPages));
