import { page } from '#/kit/pages/page';

/** "Genel bakış": the home of whoever owns a business with a team. */
export const ownerDashboardPage = page(() =>
  import('#/app/dashboard/OwnerDashboardPage').then((module) => module.OwnerDashboardPage),
);
