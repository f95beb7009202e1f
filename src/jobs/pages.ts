import type { SessionState } from '#/account/SessionState';
import { page } from '#/kit/pages/page';
import { pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';
import type { CustomerDeviceRecord } from '#/model/device';
import type { JobRecord } from '#/model/job';
import type { QuoteRecord } from '#/model/quote';

export interface AppointmentEditorProps {
  customer: CustomerRecord;
  /** Without one, a new appointment is given. */
  appointment?: AppointmentRecord;
  /** What the visit is for, when it begins on a device's page. */
  device?: CustomerDeviceRecord;
  /** A day that the visit is due, such as a device's maintenance. A planned one moves there, to this hour. */
  initialDay?: Date;
  /** The sale that gets its work day. */
  quote?: QuoteRecord;
  /** The survey or sales meeting that the new appointment follows. */
  sourceVisit?: AppointmentRecord;
}
/** Closes with true once the appointment is saved. */
export const appointmentEditorPage = page<AppointmentEditorProps, boolean>(() =>
  import('#/jobs/editor/AppointmentEditorPage').then((module) => module.AppointmentEditorPage),
);

export type NewVisit = Pick<AppointmentEditorProps, 'customer' | 'device' | 'initialDay'>;
/** Gives a customer a visit, once it is clear whether it is for something that he has bought. */
export const giveAppointment = async (session: SessionState, visit: NewVisit) =>
  (await import('#/jobs/planWork')).giveAppointment(session, visit);

/** One visit, whatever its state. Sales meetings have a page of their own. */
export const appointmentPage = page<{ appointmentId: string }>(() =>
  import('#/jobs/visit/AppointmentPage').then((module) => module.AppointmentPage),
);

export const salesMeetingPage = page<{ appointmentId: string }>(() =>
  import('#/jobs/meeting/SalesMeetingPage').then((module) => module.SalesMeetingPage),
);

/** "Takvim": a day's appointments below its week or month. */
export const appointmentCalendarPage = page(() =>
  import('#/jobs/calendar/AppointmentCalendarPage').then((module) => module.AppointmentCalendarPage),
);

/** "Ekip planı": what each technician does on a day. */
export const teamPlanPage = page(() =>
  import('#/jobs/calendar/TeamPlanPage').then((module) => module.TeamPlanPage),
);

/** "Günün planı": where the office hands the day's jobs to the technicians. */
export const dailyPlanPage = page(() =>
  import('#/jobs/dispatch/DailyPlanPage').then((module) => module.DailyPlanPage),
);

/** "İş hattı": all open work, from the survey to the money. */
export const workPipelinePage = page(
  () => import('#/jobs/pipeline/WorkPipelinePage').then((module) => module.WorkPipelinePage),
  { besidePanel: true },
);

export type WorkStage = 'kesif' | 'planlama' | 'sahada' | 'kontrol';
/** What waits in one stage of the work, as a plain list. */
export const workStagePage = page<{ stage: WorkStage }>(
  () => import('#/jobs/pipeline/WorkStagePage').then((module) => module.WorkStagePage),
  { besidePanel: true },
);
export const opensStage = (stage: WorkStage) => () => pushScreen(workStagePage, { stage });

/** What was done, with which material, and what the customer owes for it. */
export type JobFormProps =
  | { appointmentId: string }
  | {
      customer: CustomerRecord;
      device?: CustomerDeviceRecord;
      /** Chosen already, such as the maintenance that was due. */
      workKinds?: readonly string[];
    }
  | { job: JobRecord };
/** Written by the office, or by whoever works alone; a written job is changed on the same page. */
export const jobFormPage = page<JobFormProps>(() =>
  import('#/jobs/jobForm/JobFormPage').then((module) => module.JobFormPage),
);

export interface DebtEntryProps {
  customer: CustomerRecord;
  /** Without one, a new debt is written. */
  debt?: JobRecord;
  /** Ready to be written, such as a maintenance contract's fee for a year. By its id it is owed once. */
  prepared?: JobRecord;
}
/** "Borç yaz" */
export const debtEntryPage = page<DebtEntryProps>(() =>
  import('#/jobs/debt/CustomerDebtEditorPage').then((module) => module.CustomerDebtEditorPage),
);
