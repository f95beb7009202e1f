import { type Actor, isEmployeeUser, isSalesRepresentative } from '#/model/user';

const day = 24 * 3_600_000;

/** Whoever works alone and has just opened his account is shown the way instead of an empty day. */
export function showFirstStepsWelcome(
  { person, business }: Actor,
  { customers, visits }: { customers: number; visits: number },
  now: Date,
): boolean {
  if (isEmployeeUser(person) || business.isletme || isSalesRepresentative(business)) return false;
  const isNew = business.olusturma !== null && now.getTime() - business.olusturma.getTime() < 31 * day;
  return isNew && customers === 0 && visits === 0;
}
