import { page } from '#/kit/pages/page';

export const settingsPage = page(() =>
  import('#/settings/SettingsPage').then((module) => module.SettingsPage),
);
export const companyInfoPage = page(() =>
  import('#/settings/CompanyInfoPage').then((module) => module.CompanyInfoPage),
);
export const documentSettingsPage = page(() =>
  import('#/settings/documentTexts/DocumentSettingsPage').then((module) => module.DocumentSettingsPage),
);
export const thresholdsPage = page(() =>
  import('#/settings/thresholds/ThresholdsPage').then((module) => module.ThresholdsPage),
);
