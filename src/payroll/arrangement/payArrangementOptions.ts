/*
 * Looks a person up in the business's team to fill the options of the pay form: he counts as sales
 * staff when his entry names the department 'satis', and his name is asked for when he has neither
 * an entry nor a sign-in.
 */
import type { StaffPayProfile } from '#/model/payProfile';
import { hasSignInAccount } from '#/model/staffMovement';
import type { UserRecord } from '#/model/user';
import type { PaidPerson } from '#/payroll/actions/staffEntry';
import type { PayArrangementOptions } from '#/payroll/arrangement/editPayArrangement';

/** Whoever isn't in the team has no other place for his name. */
export function payArrangementOptions(
  { ekip }: UserRecord,
  { uid, name }: PaidPerson,
  stored: StaffPayProfile | undefined,
): PayArrangementOptions {
  const entry = ekip[uid];
  return {
    id: uid,
    name,
    stored,
    sells: entry?.departmanlar.includes('satis') ?? false,
    asksName: !entry && !hasSignInAccount(uid),
    asksIfWorking: true,
  };
}
