import { page } from '#/kit/pages/page';

export const teamPage = page(() => import('#/account/team/TeamPage').then((module) => module.TeamPage));
