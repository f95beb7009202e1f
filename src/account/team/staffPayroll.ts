import { sharedValue } from '#/kit/sharedValue';
import type { StaffPayProfile } from '#/model/payProfile';

interface Member {
  uid: string;
  name: string;
}

/**
 * What payroll adds to the staff page. It stands on a later floor and hands itself in; until it does, the page
 * doesn't speak of pay.
 */
export interface StaffPayroll {
  /** How a new member will be paid; undefined: chosen later. Stores nothing. */
  askPayArrangement(question: {
    name: string;
    title: string;
    cancelLabel: string;
    sells: boolean;
  }): Promise<StaffPayProfile | undefined>;
  savePayProfile(profile: StaffPayProfile): void;
  editPayArrangement(member: Member & { sells: boolean; stored: StaffPayProfile | undefined }): unknown;
  openStaffAccount(member: Member & { isTechnician: boolean }): unknown;
}

export const staffPayroll = sharedValue<StaffPayroll | undefined>(undefined);
