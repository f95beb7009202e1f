import { page } from '#/kit/pages/page';

/** "Günün planı": where the office hands the day's jobs to the technicians. */
export const dailyPlanPage = page(() =>
  import('#/jobs/dispatch/DailyPlanPage').then((module) => module.DailyPlanPage),
);
