import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import type { PlanViewer } from '#/jobs/calendar/openPlanAppointment';

export const usePlanViewer = (): PlanViewer => ({
  person: useCurrentUser(),
  business: useBusiness(),
  customers: useLive(useAppState().customers),
});
