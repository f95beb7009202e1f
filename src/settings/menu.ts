/*
 * Ties menu keys to what they open: pages, or for "marj" a dialog loaded on demand.
 */
import type { MenuPages } from '#/kit/pages/menuPages';
import { companyDocumentsPage, settingsPage, thresholdsPage } from '#/settings/pages';

export const menuPages: MenuPages = {
  ayarlar: settingsPage,
  belgeler: companyDocumentsPage,
  sinirlar: thresholdsPage,
  marj: async () => (await import('#/settings/thresholds/MarginDialog')).openMarginDialog(),
};
