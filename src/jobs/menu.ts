import { appointmentCalendarPage, teamPlanPage } from '#/jobs/pages';
import type { MenuPages } from '#/kit/pages/menuPages';

export const menuPages: MenuPages = { takvim: appointmentCalendarPage, ekipPlani: teamPlanPage };
