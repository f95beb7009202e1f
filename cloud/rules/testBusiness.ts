import { type Plain, testRules } from '#cloud/rules/testRules';

const employee = (isletmeUid: string, ...departmanlar: string[]) => ({
  rol: 'calisan',
  isletmeUid,
  departmanlar,
});

/**
 * A business "b" with one employee for each duty, and a one-person business "tek" with its helper. Each person
 * is named by one letter in the tables of the tests.
 */
const people: { [letter: string]: [uid: string, fields: Plain] } = {
  B: ['b', { rol: 'usta', isletme: true }],
  m: ['mudur', employee('b', 'mudur')],
  s: ['satis', employee('b', 'satis')],
  e: ['muhendis', employee('b', 'muhendis')],
  o: ['ofis', employee('b', 'ofis')],
  u: ['usta', employee('b', 'usta')],
  d: ['depo', employee('b', 'depo')],
  a: ['muhasebe', employee('b', 'muhasebe')],
  p: ['patron', employee('b', 'patron')],
  T: ['tek', { rol: 'usta' }],
  H: ['yardimci', employee('tek')],
};

const team = (business: string) =>
  Object.fromEntries(
    Object.values(people).flatMap(([uid, { isletmeUid }]) => (isletmeUid === business ? [[uid, {}]] : [])),
  );

export function testBusiness(records: { [path: string]: Plain } = {}) {
  const cloud = testRules({
    ...Object.fromEntries(
      Object.values(people).map(([uid, fields]) => [`users/${uid}`, { ...fields, ekip: team(uid) }]),
    ),
    ...Object.fromEntries(Object.entries(records).map(([path, fields]) => [`users/b/${path}`, fields])),
  });
  const below = (batch: { [path: string]: Plain | null }) =>
    Object.fromEntries(Object.entries(batch).map(([path, fields]) => [`users/b/${path}`, fields]));
  return {
    cloud,
    reads: (uid: string, path: string) => cloud.reads(uid, `users/b/${path}`),
    lists: (uid: string, path: string, fixed?: Plain) => cloud.lists(uid, `users/b/${path}`, fixed),
    writes: (uid: string, batch: { [path: string]: Plain | null }) => cloud.writes(uid, below(batch)),
    /** The letters of all for whom `may` holds, each asked about his own business. */
    who: (may: (uid: string, business: string) => boolean) =>
      Object.entries(people)
        .filter(([, [uid, { isletmeUid = uid }]]) => may(uid, isletmeUid as string))
        .map(([letter]) => letter)
        .join(''),
  };
}
