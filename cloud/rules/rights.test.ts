/*
 * Compares the rights that the model computes with those that the Firestore rules grant, for the
 * owner and an employee under each combination of duties. A probe document per right is spliced
 * into the rules, so that holding a right shows as a permitted read. Within a settings row all
 * combinations share one in-memory cloud, so the employee must be stored anew before the reads
 * that depend on him.
 */
import { expect, test } from 'vitest';
import { departments } from '#/model/departments';
import { computeUserRights } from '#/model/rights';
import { user } from '#/model/user';
import { rulesText, testRules } from '#cloud/rules/testRules';

const rights = Object.keys(
  computeUserRights(user.read('', {}, new Date()), user.read('', {}, new Date())),
) as (keyof ReturnType<typeof computeUserRights>)[];

/** The same rules with one document for each right, which only its holders may read. */
const probed = rulesText('firestore.rules').replace(
  'match /gizli/',
  `${rights.map((right) => `match /probe/${right} { allow get: if ${right}(duties()); }`).join('\n')}\nmatch /gizli/`,
);
const everyDuty = departments.map(({ key }) => key);
/**
 * Each `set` is a bit mask over the duties: 5 (binary 101) keeps those at index 0 and 2, and 0
 * gives the employee without duties.
 */
const everySetOfDuties = Array.from({ length: 2 ** everyDuty.length }, (_, set) =>
  everyDuty.filter((_, index) => set & (2 ** index)),
);

test.each([
  { isletme: true, mudurAlisGorur: false, randevuVerir: true },
  { isletme: true, mudurAlisGorur: true, randevuVerir: false },
  { isletme: false, mudurAlisGorur: false, randevuVerir: true },
])('the rules give everybody the rights that the phone shows: %o', ({ randevuVerir, ...settings }) => {
  const business = { rol: 'usta', ekip: { u: { ad: 'Usta', randevuVerir } }, ...settings };
  const firm = user.read('b', business, new Date());
  const cloud = testRules({ 'users/b': business }, probed);
  for (const departmanlar of everySetOfDuties) {
    const employee = { rol: 'calisan', isletmeUid: 'b', departmanlar };
    cloud.put('users/u', employee);
    for (const [uid, fields] of Object.entries({ u: employee, b: business })) {
      const expected = computeUserRights(user.read(uid, fields, new Date()), firm);
      const given = Object.fromEntries(
        rights.map((right) => [right, cloud.reads(uid, `users/b/probe/${right}`)]),
      );
      expect({ uid, departmanlar, ...given }).toEqual({ uid, departmanlar, ...expected });
    }
  }
});
