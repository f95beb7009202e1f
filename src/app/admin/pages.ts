import { page } from '#/kit/pages/page';

export const accountsPage = page(() =>
  import('#/app/admin/AccountsPage').then((module) => module.AccountsPage),
);
export const newAccountPage = page(() =>
  import('#/app/admin/NewAccountPage').then((module) => module.NewAccountPage),
);
export const accountPage = page<{ uid: string }>(() =>
  import('#/app/admin/AccountPage').then((module) => module.AccountPage),
);
export const otherToolsPage = page(() =>
  import('#/app/admin/OtherToolsPage').then((module) => module.OtherToolsPage),
);
