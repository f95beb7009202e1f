/*
 * Connects the staff page to payroll by implementing `StaffPayroll` for one repository, so that
 * page needs no knowledge of the pay editor or the account page.
 */
import type { StaffPayroll } from '#/account/team/staffPayroll';
import type { DataRepository } from '#/data/repository';
import { pushScreen } from '#/kit/pages/pageStack';
import { staffAccountPage } from '#/payroll/pages';

/**
 * The editor is loaded at first use; later calls get the same module.
 */
const editor = () => import('#/payroll/arrangement/editPayArrangement');

/** What the staff page offers about pay. */
export const teamPayroll = (repository: DataRepository): StaffPayroll => ({
  async askPayArrangement(question) {
    return (await editor()).showPayArrangementEditor({ id: 'yeni', ...question });
  },
  async savePayProfile(profile) {
    (await editor()).savePayProfile(repository, profile);
  },
  async editPayArrangement({ uid, ...member }) {
    await (await editor()).editPayArrangement(repository, { id: uid, asksIfWorking: true, ...member });
  },
  openStaffAccount: ({ uid }) => pushScreen(staffAccountPage, { uid }),
});
