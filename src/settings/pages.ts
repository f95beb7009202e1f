import { page } from '#/kit/pages/page';
import type { ProfessionRecord } from '#/model/profession';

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

/** For administrators, who keep the trades of all businesses. */
export const professionsPage = page(() =>
  import('#/settings/professions/ProfessionsPage').then((module) => module.ProfessionsPage),
);
export const professionEditorPage = page<{ profession?: ProfessionRecord }>(() =>
  import('#/settings/professions/ProfessionEditorPage').then((module) => module.ProfessionEditorPage),
);
