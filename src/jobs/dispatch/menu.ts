import { dailyPlanPage } from '#/jobs/dispatch/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = { plan: dailyPlanPage };
