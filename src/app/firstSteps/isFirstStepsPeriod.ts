import { isEmployeeUser, type UserRecord } from '#/model/user';

const day = 24 * 3_600_000;

/** The first month of an account; an employee without a date of joining always counts as new. */
export function isFirstStepsPeriod(person: UserRecord, business: UserRecord, now: Date): boolean {
  const isEmployee = isEmployeeUser(person);
  if (isEmployee && !business.isletme) return false;
  const since = isEmployee ? person.olusturma : business.olusturma;
  return since ? now.getTime() - since.getTime() < 31 * day : isEmployee;
}
