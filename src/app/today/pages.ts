import { page } from '#/kit/pages/page';
import type { CustomerRecord } from '#/model/customer';
import type { CustomerDeviceRecord } from '#/model/device';
import type { JobRecord } from '#/model/job';

/** "Bugün": what the day holds and what waits, for whoever works with the whole business. */
export const dayHomePage = page(() => import('#/app/today/DayHomePage').then((module) => module.DayHomePage));

/** The day of whoever sells: his quotes, meetings and money still to come. */
export const salesRepHomePage = page(() =>
  import('#/app/today/sales/SalesRepHomePage').then((module) => module.SalesRepHomePage),
);

/** Work of earlier days that was never closed. */
export const unclosedJobsPage = page(() =>
  import('#/app/today/UnclosedJobsPage').then((module) => module.UnclosedJobsPage),
);

export const maintenanceDuePage = page(() =>
  import('#/app/today/due/duePages').then((module) => module.MaintenanceDuePage),
);
export const warrantyEndingPage = page(() =>
  import('#/app/today/due/duePages').then((module) => module.WarrantyEndingPage),
);
export const paymentsDuePage = page(() =>
  import('#/app/today/due/duePages').then((module) => module.PaymentsDuePage),
);

/** Writes to the customer that his device needs its maintenance. */
export const maintenanceReminderPage = page<{ device: CustomerDeviceRecord; customer: CustomerRecord }>(() =>
  import('#/app/today/reminders/MaintenanceReminderPage').then((module) => module.MaintenanceReminderPage),
);
/** Writes to the customer that the warranty of a job ends. */
export const warrantyReminderPage = page<{ job: JobRecord; customer: CustomerRecord }>(() =>
  import('#/app/today/reminders/WarrantyReminderPage').then((module) => module.WarrantyReminderPage),
);
