import type { MenuPages } from '#/kit/pages/menuPages';
import { settingsPage, thresholdsPage } from '#/settings/pages';

export const menuPages: MenuPages = {
  ayarlar: settingsPage,
  sinirlar: thresholdsPage,
  marj: async () => (await import('#/settings/thresholds/MarginDialog')).openMarginDialog(),
};
