import { expect, test } from 'vitest';
import { teamFieldErrorOf } from '#/account/team/callTeamFunction';

const refusal = (message: string, details?: object) =>
  Object.assign(new Error(message), { code: 'functions/already-exists', details });
const taken = 'Bu kullanıcı adı alınmış.';

test.each([
  ['told by the server', refusal('Başka bir ad seç.', { alan: 'kullaniciAdi' }), 'Başka bir ad seç.'],
  ['told by its words', refusal(taken), taken],
  ['about another field', refusal('Şifre kısa.', { alan: 'sifre' }), undefined],
  ['of another client', Object.assign(new Error(taken), { code: 'permission-denied' }), undefined],
])('a problem of the user name: %s', (_, error, expected) => {
  expect(teamFieldErrorOf(error)).toBe(expected);
});
