/*
 * Declares the administrator's screens with their parameters. Each component is imported inside a
 * function, so its code is fetched when that function is called and not along with this list.
 */
import { page } from '#/kit/pages/page';

export const accountsPage = page(() =>
  import('#/app/admin/AdminAccountsPage').then((module) => module.AdminAccountsPage),
);
export const newAccountPage = page(() =>
  import('#/app/admin/AdminNewAccountPage').then((module) => module.AdminNewAccountPage),
);
export const accountPage = page<{ uid: string }>(() =>
  import('#/app/admin/AdminAccountDetailPage').then((module) => module.AdminAccountDetailPage),
);
export const otherToolsPage = page(() =>
  import('#/app/admin/OtherToolsPage').then((module) => module.OtherToolsPage),
);
