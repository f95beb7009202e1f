import { appointmentCalendarPage, dailyPlanPage, teamPlanPage } from '#/jobs/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = {
  plan: dailyPlanPage,
  takvim: appointmentCalendarPage,
  ekipPlani: teamPlanPage,
};
