import type { IntakeOrigin } from '#/field/workshop/intakeForm';
import { page } from '#/kit/pages/page';
import type { Checklist } from '#/model/checklist';
import type { JobRecord } from '#/model/job';
import type { WorkshopIntake } from '#/model/workshopIntake';

/** A technician's own jobs, day by day. */
export const fieldHomePage = page(() =>
  import('#/field/home/FieldHomePage').then((module) => module.FieldHomePage),
);
export const technicianAccountPage = page(() =>
  import('#/field/home/TechnicianAccountPage').then((module) => module.TechnicianAccountPage),
);

/** One of his jobs, as the technician sees it. */
export const fieldJobPage = page<{ appointmentId: string }>(
  () => import('#/field/home/FieldJobPage').then((module) => module.FieldJobPage),
  { besidePanel: true },
);

/** A job with its service form. Opened with its visit, the job can be closed from here. */
export const jobPage = page<{ jobId: string; appointmentId?: string }>(() =>
  import('#/field/form/JobDetailPage').then((module) => module.JobDetailPage),
);

/** "Son kontrol": the office looks at finished work, approves it or sends it back. */
export const jobReviewPage = page<{ appointmentId: string }>(
  () => import('#/field/review/JobReviewPage').then((module) => module.JobReviewPage),
  { besidePanel: true },
);

/** The technician finishes a job on site. True once it is finished. */
export const finishJobPage = page<{ appointmentId: string }, boolean>(() =>
  import('#/field/finish/FinishJobPage').then((module) => module.FinishJobPage),
);

/** "Fotoğraflar": how it looked before a job and after it. */
export const jobPhotosPage = page<{ job: JobRecord }>(() =>
  import('#/field/photos/JobPhotoPage').then((module) => module.JobPhotoPage),
);

/** "Kontrol listeleri": the lists that technicians fill in when they finish a job. */
export const checklistsPage = page(
  () => import('#/field/checklists/ChecklistsPage').then((module) => module.ChecklistsPage),
  { besidePanel: true },
);
export const checklistEditorPage = page<{ list: Checklist }>(() =>
  import('#/field/checklists/ChecklistEditorPage').then((module) => module.ChecklistEditorPage),
);
export const checklistViewPage = page<{ list: Checklist }>(() =>
  import('#/field/checklists/ChecklistViewPage').then((module) => module.ChecklistViewPage),
);

/** "Atölyedeki cihazlar" */
export const workshopPage = page(
  () => import('#/field/workshop/WorkshopBookPage').then((module) => module.WorkshopBookPage),
  { besidePanel: true },
);
/** Takes a customer's device into the workshop. */
export const intakeFormPage = page<IntakeOrigin>(() =>
  import('#/field/workshop/IntakeFormPage').then((module) => module.IntakeFormPage),
);
export const deliverySlipPage = page<{ intake: WorkshopIntake }>(() =>
  import('#/field/workshop/DeliverySlipPage').then((module) => module.DeliverySlipPage),
);
export const deviceReturnPage = page<{ intake: WorkshopIntake }>(() =>
  import('#/field/workshop/DeviceReturnPage').then((module) => module.DeviceReturnPage),
);
