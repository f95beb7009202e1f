import { page } from '#/kit/pages/page';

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
