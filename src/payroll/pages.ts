import type { SessionState } from '#/account/SessionState';
import { page } from '#/kit/pages/page';
import type { AppointmentRecord } from '#/model/appointment';

/** "Personel": everybody whom the business pays, and what it owes them. */
export const staffPayListPage = page(() =>
  import('#/payroll/list/StaffPayListPage').then((module) => module.StaffPayListPage),
);

/** One member's current account, for those who pay him. Somebody without a sign-in has the id of his pay profile. */
export const staffAccountPage = page<{ uid: string }>(
  () => import('#/payroll/ledger/StaffAccountPage').then((module) => module.StaffAccountPage),
  { besidePanel: true },
);

/** "Cari hesabım": what the signed-in member has earned and got. */
export const ownAccountPage = page(() =>
  import('#/payroll/ledger/OwnAccountPage').then((module) => module.OwnAccountPage),
);

/** "Maaş ve prim yaz": credits everybody with what a month has earned him. */
export const payrollPostingPage = page<{ month: Date }>(
  () => import('#/payroll/posting/PayrollPage').then((module) => module.PayrollPage),
  { besidePanel: true },
);

/** "Satışçı primi" */
export const commissionsPage = page(() =>
  import('#/payroll/commission/SalesCommissionsPage').then((module) => module.SalesCommissionsPage),
);

/** "Satışçı farkları" */
export const salespersonDifferencesPage = page(() =>
  import('#/payroll/commission/SalespersonDifferencesPage').then(
    (module) => module.SalespersonDifferencesPage,
  ),
);

/** "Hak ediş": the technicians' jobs week by week, and what they are owed. */
export const technicianEarningsPage = page(() =>
  import('#/payroll/technician/TechnicianEarningsPage').then((module) => module.TechnicianEarningsPage),
);

/** What the technician earns for one finished job, who is paid by the job. */
export const writeEarning = async (session: SessionState, job: AppointmentRecord) =>
  (await import('#/payroll/earning/editJobEarning')).editJobEarning(session, job, undefined);
