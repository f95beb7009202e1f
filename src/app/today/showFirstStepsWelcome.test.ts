import { expect, test } from 'vitest';
import { showFirstStepsWelcome } from '#/app/today/showFirstStepsWelcome';
import { readUserProfile } from '#/model/user';

const now = new Date('2026-12-31T10:00:00+03:00');
const opened = (time: string) => ({ olusturma: { toDate: () => new Date(`${time}:00+03:00`) } });
const nothing = { customers: 0, visits: 0 };

test.each([
  ['opened 30 days ago', opened('2026-11-30T10:01'), nothing, true],
  ['opened 31 days ago', opened('2026-11-30T10:00'), nothing, false],
  ['opened at an unknown time', {}, nothing, false],
  ['with a customer', opened('2026-12-30T10:00'), { customers: 1, visits: 0 }, false],
  ['with a visit today', opened('2026-12-30T10:00'), { customers: 0, visits: 1 }, false],
  ['with a team', { ...opened('2026-12-30T10:00'), isletme: true }, nothing, false],
  ['of a sales representative', { ...opened('2026-12-30T10:00'), rol: 'temsilci' }, nothing, false],
])('an account %s', (_, profile, records, begins) => {
  const owner = readUserProfile('patron', profile);
  expect(showFirstStepsWelcome({ person: owner, business: owner }, records, now)).toBe(begins);
});
