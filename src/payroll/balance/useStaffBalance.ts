import type { StaffRecords } from '#/payroll/balance/staffRecords';
import { type StaffBalance, useStaffBalances } from '#/payroll/balance/useStaffBalances';

/** What the business owes one member. */
export const useStaffBalance = (uid: string, records: StaffRecords): StaffBalance =>
  useStaffBalances([uid], () => records)(uid);
