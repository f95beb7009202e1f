import { page } from '#/kit/pages/page';
import type { ProfessionRecord } from '#/model/profession';
import type { CompanyDocumentEditorProps } from '#/settings/companyPapers/CompanyDocumentEditorPage';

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

/** "İşletme belgeleri": certificates and permits, and when they expire. */
export const companyDocumentsPage = page(() =>
  import('#/settings/companyPapers/CompanyDocumentsPage').then((module) => module.CompanyDocumentsPage),
);
export const companyDocumentEditorPage = page<CompanyDocumentEditorProps>(() =>
  import('#/settings/companyPapers/CompanyDocumentEditorPage').then(
    (module) => module.CompanyDocumentEditorPage,
  ),
);

/** For administrators, who keep the trades of all businesses. */
export const professionsPage = page(() =>
  import('#/settings/professions/ProfessionsPage').then((module) => module.ProfessionsPage),
);
export const professionEditorPage = page<{ profession?: ProfessionRecord }>(() =>
  import('#/settings/professions/ProfessionEditorPage').then((module) => module.ProfessionEditorPage),
);

/** "Yedekler": for administrators, the backups of all accounts. */
export const backupsPage = page(() =>
  import('#/settings/backups/BackupsPage').then((module) => module.BackupsPage),
);

export interface BackupRestoreProps {
  uid: string;
  /** What the account is called. */
  title: string;
  /** Has to be typed before the account is turned back; `title` when it has none. */
  userName: string;
  isDeleted?: boolean;
}
/** The backups of one account. */
export const backupRestorePage = page<BackupRestoreProps>(() =>
  import('#/settings/backups/BackupRestorePage').then((module) => module.BackupRestorePage),
);
